/*
 * Builds one lane of the race and keeps its vehicle and gift in step with the standings. The
 * constructor places the vehicle at the levels the player last saw. SetData compares the driver's
 * progress and place with the shown ones, drives the vehicle or swaps the gift where they differ,
 * and stores the new state. A call without changes therefore neither restarts the drive nor
 * replaces the gift.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A lane of the track, with its driver and vehicle. The gift for the driver's rank lies behind the finish.</summary>
public sealed class UserBlock : Node
{
    public const float LaneHeight = 200;
    private const float StartX = 310;
    private const float FinishX = 770;

    public CarBlock carBlock { get; }

    /// <summary>The gift behind the finish, or null if the driver isn't winning one.</summary>
    public Button? carRace_RankButton { get; private set; }

    private readonly Vexo_CommonEventStartCheck contest;
    private readonly Ui ui;
    /// <summary>
    /// What the lane displays now. A place of 0 means that there is no gift.
    /// </summary>
    private (int Levels, int Place) shown;

    public UserBlock(Vexo_CommonEventStartCheck contest, int lane, CarRaceUser driver)
    {
        this.contest = contest;
        ui = contest.Ui;
        Size = new(Stage.Width, LaneHeight);
        Pivot = TopLeft;
        var isPlayer = ((IContestRow)driver).IsPlayer;
        if (isPlayer)
        {
            Add(new Panel(ui.Art["races/RaceLaneOwn"]) { Size = Size, Pivot = TopLeft });
            foreach (var x in new[] { 88, 992 }) Add(ui.Picture("races/RaceLaneOwnEnd")).Place = new(x, LaneHeight / 2);
        }

        Add(contest.Community.FaceButton(driver, isPlayer, 124)).Place = new(88, 78);
        var name = Add(ui.OneLine(isPlayer ? ui.Texts["You"] : contest.Community.NameOf(driver), TypeSize.Tiny + 2));
        name.Place = new(88, 164);
        name.Width = 160;
        // The vehicle starts where the player last saw it.
        var lastSeenLevels = driver.ReachScore - driver.StartScore - driver.LevelBeforeAnimation;
        // A driver at 9 levels, 4 of them unseen, starts at 5, and SetData drives the vehicle on
        // to 9. The clamp keeps it between start and finish if the score has run past the target.
        shown.Levels = Math.Clamp(lastSeenLevels, 0, Vexo_ChefRaceController.EventTarget);
        carBlock = Add(new CarBlock(ui, lane) { Place = new(XOf(shown.Levels), 104), Scale = 240 / 260f });
        carBlock.ScoreText.Text = $"{shown.Levels}";
    }

    /// <param name="isOver">Whether the race is decided. If so, only drivers who have finished keep their gift.</param>
    public void SetData(IContestRow driver, bool isOver)
    {
        var previousLevels = shown.Levels;
        var levels = Vexo_ChefRaceController.Progress(driver);
        // Drivers hold a rank even before their first win, so at least one level is needed for a
        // gift.
        var isInTheRunning = levels > 0 && (!isOver || levels == Vexo_ChefRaceController.EventTarget);
        var place = isInTheRunning && driver.Rank <= Vexo_ChefRaceController.Podium ? driver.Rank : 0;

        if (levels != previousLevels)
        {
            // The callback counts from the local previousLevels, because shown is overwritten
            // below while the drive is still going on.
            carBlock.DriveTo(
                XOf(levels), t => carBlock.ScoreText.Text = $"{Math.Round(previousLevels + (levels - previousLevels) * t)}");
            ui.Stage.Sound(driver.IsPlayer && levels == Vexo_ChefRaceController.EventTarget ? "CrowdCheer" : "RaceDrive");
        }

        if (place != shown.Place)
        {
            carRace_RankButton?.Remove();
            carRace_RankButton = place > 0 ? Gift(place) : null;
        }

        shown = (levels, place);
    }

    /// <summary>
    /// With a target of 15, 6 levels give 310 + 460 * 6 / 15 = 494.
    /// </summary>
    private static float XOf(int levels) => StartX + (FinishX - StartX) * levels / Vexo_ChefRaceController.EventTarget;

    private BareButton Gift(int place)
    {
        var gift = Add(new BareButton(ui.Art) { Name = $"Gift of place {place}", Size = new(160), Place = new(994, 100), Scale = 0 });
        gift.Content.Add(new PlaceGift(ui, place, 140));
        gift.Content.Add(ui.Picture($"ui/Medal{place}", 76)).Place = new(-46, 48);
        gift.Pressed += OnButtonClick_Rank;
        // Gifts pop up in order of place: the first after 0.1 s, the third after 0.3 s.
        gift.Begin().Wait(0.1 * place).Then().Grow(1, 0.3, AutoEase.BackOut);
        return gift;

        void OnButtonClick_Rank() =>
            ui.Rewards.OnShowPopUpInformation(contest.Rules.RewardsOf(place), gift, layout: InfoPopUpLayoutType.VERTICAL);
    }
}
