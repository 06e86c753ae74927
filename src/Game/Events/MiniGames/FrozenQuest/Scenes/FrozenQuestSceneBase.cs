using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A small scene of the quest, at the beginning of a cycle.</summary>
public abstract class FrozenQuestSceneBase : EventScene
{
    protected FrozenQuestController Screens => field ??= Plug();

    protected FrozenQuestEvent Quest => Screens.Quest;

    /// <summary>Starts the match and wins this many levels.</summary>
    /// <param name="isSeen">Whether the wins count as shown on the lake.</param>
    protected void StartAndWin(int levels, bool isSeen = true)
    {
        Quest.OnCheckForNewMatchMakingData();
        Quest.AddWins(levels);
        if (isSeen) MarkWinsAsShown();
    }

    private void MarkWinsAsShown() => Quest.CanPlayLevelProgressAnimation(canResetValue: true);

    private FrozenQuestController Plug()
    {
        Reach(EventKeys.FrozenQuest);
        return App.Plug(new FrozenQuestFeature()).Controller!;
    }
}
