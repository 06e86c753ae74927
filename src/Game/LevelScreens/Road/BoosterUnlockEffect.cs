using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.LevelScreens;

/// <summary>For testers: a marked booster that is unlocked glitters once, in the next level.</summary>
public sealed class BoosterUnlockEffect(GameApp app)
{
    // The stored states of a booster's mark.
    private const int Due = 1;
    private const int Shown = 2;

    private const double Delay = 2;

    /// <summary>Marks all boosters, so that each glitters once.</summary>
    public void TestKey()
    {
        foreach (var booster in Booster.All) app.Game.SPrefs.SetInt(KeyOf(booster.Type), Due);
    }

    public void Follow(LevelVisit visit)
    {
        foreach (var button in visit.Screen.Boosters) CheckUnlock(button);
    }

    private static string KeyOf(Match3BoosterType type) => $"{type}_UnlockedEffect";

    private void CheckUnlock(BoosterSlot slot)
    {
        if (slot.IsLocked || app.Game.SPrefs.GetInt(KeyOf(slot.BoosterType)) != Due) return;
        app.Game.SPrefs.SetInt(KeyOf(slot.BoosterType), Shown);
        app.Game.Clocks.Real.After(Delay, () => app.Ui.ItemMover.PlayHitParticle(slot.ToSurface(slot.Size / 2)), slot.Life);
    }
}
