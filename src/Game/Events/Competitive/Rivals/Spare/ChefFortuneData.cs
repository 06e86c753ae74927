namespace Dornapel.Game.Events.Competitive;

/// <summary>A saved contest that no event uses yet: its start, its counters and the purchases.</summary>
public sealed record ChefFortuneData(
    string StartDate, int CapCounter, int ChestMainCounter, int ChestBoosterCounter, int ChestSpoonCounter, int GemBuy, int BoosterBuy);
