namespace Dornapel.Game.Events.Competitive;

/// <summary>A stored round of the chef's fortune, with its start, its counters and the purchases.</summary>
public sealed record ChefFortuneData(
    string StartDate, int CapCounter, int ChestMainCounter, int ChestBoosterCounter, int ChestSpoonCounter, int GemBuy, int BoosterBuy);
