namespace Dornapel.Game.Events.Competitive;

/// <summary>The stored form of a round of the chef's fortune: since when it runs, its counters, and what was bought in it.</summary>
public sealed record ChefFortuneData(
    string StartDate, int CapCounter, int ChestMainCounter, int ChestBoosterCounter, int ChestSpoonCounter, int GemBuy, int BoosterBuy);
