using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A small scene with a cycle of the quest just opened.</summary>
public abstract class FrozenQuestSceneBase : EventScene
{
    protected FrozenQuestController Screens => field ??= Plug();

    protected FrozenQuestEvent Quest => Screens.Quest;

    /// <summary>Starts the match and wins this many levels.</summary>
    /// <param name="isSeen">Whether the wins count as shown on the lake.</param>
    protected void Win(int levels, bool isSeen = true)
    {
        Quest.OnCheckForNewMatchMakingData();
        Quest.AddWins(levels);
        Quest.CanPlayLevelProgressAnimation(canResetValue: isSeen);
    }

    private FrozenQuestController Plug()
    {
        Reach(EventKeys.FrozenQuest);
        return App.Plug(new FrozenQuestFeature()).Controller!;
    }
}
