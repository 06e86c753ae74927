using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The treasure at night, above a floe full of players. The first press skips the entrance, and the next one leads on.</summary>
public abstract class FrozenNightShow : Playground
{
    protected const double timeDelayBetweenObjects = 0.14;

    public bool HasArrived => !motions.Any(motion => motion.IsRunning);

    protected FrozenQuestController Screens { get; }

    private readonly List<Motion> motions = [];
    private readonly Node botsPlayersProfiles;
    private readonly TapAnywhere tapToContinueObject;

    /// <param name="treasureSize">The size of the treasure's picture.</param>
    /// <param name="floeSize">The size of the floe's picture.</param>
    protected FrozenNightShow(FrozenQuestController screens, Words title, float treasureSize, float floeSize)
        : base(screens.Ui, "minigames/FrozenNight")
    {
        Screens = screens;
        Cross.IsVisible = false;
        var treasureY = 215 + treasureSize * 0.53f;
        PutRays(Middle, treasureY, 1300).Opacity = 0.6f;
        Put(Ui.Picture("minigames/FrozenFloeGoal", floeSize), Middle, 1450);
        Cue(Put(FrozenQuestMainPopupUI.RibbonOf(Ui, title), Middle, 190), 0.1);
        Cue(Put(Ui.Picture("minigames/FrozenTreasure", treasureSize), Middle, treasureY), 0.1 + timeDelayBetweenObjects, "ChestApperClip");

        botsPlayersProfiles = Body.Add(new Node());
        tapToContinueObject = Body.Add(new TapAnywhere(Ui, OnTap));
    }

    protected abstract void OnButtonClick_TapToContinue();

    protected override void OnTryClose() => tapToContinueObject.Press();

    /// <summary>Pops the node in after some seconds.</summary>
    protected NodeMotion Cue(Node node, double at, string? sound = null) =>
        Cue(node.Pop(at, begins: sound is null ? null : () => Stage.Sound(sound)));

    /// <summary>Adds a motion to the entrance, which the first press skips.</summary>
    protected NodeMotion Cue(NodeMotion motion)
    {
        motions.Add(motion);
        return motion;
    }

    protected FrozenQuestPlayerUI CueFigure(int number, float x, float y, float scale, double at)
    {
        var figure = botsPlayersProfiles.Add(Screens.Figure(number, scale));
        figure.StandAt(new(x, y));
        figure.Sway(number);
        Cue(figure, at, "FrozenJoin");
        return figure;
    }

    protected void CueHint(double at) => Cue(Put(Ui.Heading(Texts["Rewards/TapToContinue"], TypeSize.Large, Theme.Blue), Middle, 1822), at);

    private void OnTap()
    {
        if (HasArrived) OnButtonClick_TapToContinue();
        else motions.ForEach(motion => motion.Finish());
    }
}
