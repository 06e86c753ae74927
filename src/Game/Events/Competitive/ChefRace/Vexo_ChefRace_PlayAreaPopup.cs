/*
 * Shows the race as one lane per driver and, once the player has won a prize, a claim button in
 * place of the waving flags. The constructor builds the lanes and the hidden button. SetData hands
 * the current rows to the lanes and then calls ShowResult, after a delay if the button is about to
 * appear. ShowResult sets the quote, button and flags from Table and isOnPodium. The help page
 * reuses the contest's steps and adds a card for the player.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The race track. The vehicles start from where the player last saw them.</summary>
public sealed class Vexo_ChefRace_PlayAreaPopup : ContestPage
{
    private const float TrackTop = 700;
    private static readonly Vector2 Lawn = new(Stage.Width / 2, 1826);

    public IReadOnlyList<UserBlock> userBlocksAr { get; }

    public TextButton ClaimButton { get; }

    private readonly Label StartQuote;
    private readonly Node flags;
    private readonly Sprite TrophyImg;
    private readonly Sprite RankImg;

    /// <summary>Whether the player has won a prize in this race, claimed or not.</summary>
    private bool isOnPodium;

    public Vexo_ChefRace_PlayAreaPopup(Vexo_CommonEventStartCheck contest, Standings table) : base(contest, table)
    {
        // The band above the track.
        Page.Add(new Row(Gap.None) { Size = new(Stage.Width, 120), Place = new(0, 590), Pivot = TopLeft, Fill = Colour.Of("#6f55a0") });
        var track = Page.Add(new Sprite(Ui.Art["races/RaceTrack"]) { Place = new(0, TrackTop), Pivot = TopLeft });

        StartQuote = Ui.OneLine("", TypeSize.Small);
        Page.Add(new Row(Gap.None, StartQuote) { Ground = Ui.Art["ui/PanelSmall"], Size = new(1030, 124), Padding = new(36, 0) })
            .Place = new(540, 648);
        Page.Add(NewClock()).Place = new(176, 574);
        if (Ui.Game.Options.IsTester) Page.Add(Ui.Heading($"BaseTime: {table.BaseTime} s", TypeSize.Tiny)).Place = new(900, 560);

        var lanes = new List<UserBlock>();
        // Lanes are numbered by the order of the rows, and SetData later pairs rows and lanes by
        // position, so that order must stay the same. Each row must be a CarRaceUser for the cast
        // to succeed.
        foreach (var (lane, driver) in table.Rows.Index())
            lanes.Add(track.Add(new UserBlock(contest, lane, (CarRaceUser)driver) { Y = 20 + lane * UserBlock.LaneHeight }));
        userBlocksAr = lanes;

        flags = Page.Add(new Node { Place = Lawn + new Vector2(0, 76), Clock = Clock });
        foreach (var side in new[] { -1, 1 })
        {
            // The outer node mirrors the flag on one side through a negative stretch, so both
            // flags can share one swinging motion.
            var flag = flags.Add(new Node { X = -24 * side, Stretch = new(side * 0.8f, 0.8f) })
                .Add(new Sprite(Ui.Art["races/RaceFlag"]) { Pivot = new(24 / 160f, 194 / 200f), Turn = -16 });
            flag.Begin().RotateTo(-26, 0.9, AutoEase.SineInOut).Then().RotateTo(-16, 0.9, AutoEase.SineInOut).Loop();
        }

        ClaimButton = Page.Add(Ui.MainButton(Texts["Claim"], ClaimButtonClick, width: 540));
        ClaimButton.Place = Lawn;
        ClaimButton.IsVisible = false;
        // A long text needs room between the trophy and the medal.
        ClaimButton.FontSize = 56;

        TrophyImg = ClaimButton.Add(Ui.Picture("races/RaceTrophy1", 150));
        TrophyImg.Place = new(50, 66);

        RankImg = ClaimButton.Add(Ui.Picture("ui/Medal1", 92));
        RankImg.Place = new(494, 76);
    }

    protected override void SetData()
    {
        // Starts the vehicles first, so that the delay below covers their drive.
        foreach (var (lane, driver) in userBlocksAr.Zip(Table.Rows)) lane.SetData(driver, Table.IsEventFinished);
        // Only ever raised. Claiming empties the prize, and the page must then still show the
        // medal with "Claimed". IsClaimed covers a page that is opened after the claim.
        isOnPodium |= Table.Prize.Count > 0 || Table.Player.IsClaimed;
        // The prize appears when the player's vehicle has arrived.
        if (isOnPodium && !ClaimButton.IsVisible) Clock.After(CarBlock.DriveSeconds + 0.3, ShowResult, Life);
        else ShowResult();
    }

    private void ShowResult()
    {
        // Table is read when this runs, which is 1.5 + 0.3 = 1.8 s after SetData if the result was
        // delayed.
        var player = Table.Player;
        var canClaim = Table.Prize.Count > 0;
        if (isOnPodium) StartQuote.Words = Texts["ChefRace/Won", ("place", player.Rank)];
        else StartQuote.Words = Table.IsEventFinished ? Texts["ChefRace/Lost"] : StartChecker.Look.StartQuote;
        ClaimButton.IsVisible = isOnPodium;
        flags.IsVisible = !isOnPodium;
        // The pictures below are chosen by rank, so a player without a prize must not get that
        // far.
        if (!isOnPodium) return;

        TrophyImg.Picture = Ui.Art[$"races/RaceTrophy{player.Rank}"];
        RankImg.Picture = Ui.Art[$"ui/Medal{player.Rank}"];
        ClaimButton.Words = Texts[canClaim ? "Claim" : "Claimed"];
        ClaimButton.IsEnabled = canClaim;
        if (canClaim)
        {
            // After a second's rest, the button is squashed flat, stretched tall and brought back
            // to its size, over and over while the prize waits.
            ClaimButton.Begin().Wait(1).Then().ScaleTo(1.1f, 0.85f, 0.16, AutoEase.Linear)
                .Then().ScaleTo(0.85f, 1.2f, 0.16, AutoEase.Linear).Then().Grow(1, 0.15, AutoEase.Linear).Loop();
        }
        else
        {
            // Ends the bouncing.
            ClaimButton.Grow(1, 0.1);
        }
    }

    /// <summary>Opens the help, with a card that shows the player's own place and score.</summary>
    protected override void LoadHuntHintOn_i_ButtonPress()
    {
        var player = Table.Player;
        var community = StartChecker.Community;
        var profileImg = community.FaceOf(player, isPlayer: true, size: 108);
        var userNameText = Ui.OneLine(community.NameOf(player), TypeSize.Body);
        // The rank alone isn't enough, because a player without a single win has one too. At rank
        // 2 with 0 levels, the card has no medal.
        var hasMedal = player is { Rank: <= Vexo_ChefRaceController.Podium, Gain: > 0 };
        var card = Ui.Card(
            hasMedal ? Ui.Picture($"ui/Medal{player.Rank}", 96) : null, profileImg, userNameText, new Spacer(),
            new Chip(Ui, StartChecker.Look.Token, $"{Vexo_ChefRaceController.Progress(player)}", ChipLook.Sunken));
        Ui.Open(new HelpPage(Ui, StartChecker.Shown.Title, StartChecker.Look.Theme,
            [.. StartChecker.Shown.Face.Help.Select(step => ((Node)Ui.Picture(step.Picture, 280), Texts[step.Text]))], card));
    }
}
