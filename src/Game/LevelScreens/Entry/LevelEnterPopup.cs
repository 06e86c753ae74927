/*
 * Builds the panel that leads into a level and turns the player's choices into a Selection. The
 * constructor works out the boosters first, since the advice, the advertisement offer, the
 * tutorial and the invitation text depend on which of them are usable. Later the Play button and a
 * paid advertisement both end in StartGame, which either fills Selection and closes, or sets
 * LacksLives and closes. If neither property is set after closing, the player left without
 * playing.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The panel before a level, with its goals and the boosters to choose from. Once closed, it holds the player's choice.</summary>
public sealed class LevelEnterPopup : Dialog, IAdRewardProvider
{
    private const float InnerWidth = 780;
    private const float StripWidth = 1000;

    /// <summary>The boosters for the level. Null unless the player has chosen to play.</summary>
    public Match3BoosterItemSelection? Selection { get; private set; }

    /// <summary>Whether the player wanted to play, but has no life left.</summary>
    public bool LacksLives { get; private set; }

    /// <summary>Raised when the player has received the reward for the advertisement.</summary>
    public event Action? AdPaid;

    public TextButton PlayButton { get; }

    /// <summary>Null if no advertisement is offered.</summary>
    public TextButton? WatchAdPlayButton { get; }

    public IReadOnlyList<LevelEnterBoosterItem> Boosters { get; }

    private readonly DifficultyLook look;
    /// <summary>
    /// False in editor mode, where neither the check for lives nor the row of lives applies.
    /// </summary>
    private readonly bool costsLife;
    private readonly bool isRetry;
    /// <summary>
    /// The booster offered for the advertisement. Null if watchReward takes its place, no random
    /// booster is usable, or no advertisement was ready.
    /// </summary>
    private readonly LevelEnterBoosterItem? currentBooster;
    private readonly RewardDataType? adReward;

    /// <summary>The boosters of the player's streak, if it brings any.</summary>
    private readonly BoosterRushStrip? boosterAlterNative;

    /// <summary>The boosters that might help after many losses. They move until the player presses any booster.</summary>
    private readonly IReadOnlyList<LevelEnterBoosterItem> recommended;

    /// <param name="randomBoosters">One of these boosters is offered for an advertisement.</param>
    /// <param name="match3Mode">Whether the level was just lost.</param>
    /// <param name="watchReward">Offered for the advertisement instead of a booster.</param>
    public LevelEnterPopup(
        GameApp app, int level, DifficultyLook look, IReadOnlyList<Match3BoosterType> randomBoosters, bool match3Mode = false,
        RewardDataType? watchReward = null)
        : base(app.Ui, level > 0 ? app.Ui.Texts["Level/Number", level] : app.Ui.Texts["Level/Own"], look.Theme)
    {
        costsLife = !app.Levels.IsEditorMode;
        isRetry = match3Mode;
        this.look = look;
        var data = app.Levels.GetLevelData(level);
        var dice = app.Game.DiceFor("LevelEntry");
        // Without level data each booster counts as disabled.
        Boosters = [.. Match3BoosterItemSelection.StartBoosters.Select(type =>
            NewItem(app, type, data?.disabledBoosterTypes.Contains(type) ?? true))];
        // A snapshot: a booster whose unlimited time ends later does not join this list.
        var usable = Boosters.Where(item => !item.IsLocked && !item.IsUnlimited).ToList();

        app.Game.MyDB.CheckForAllInGameFreeBoosters();
        // The start boosters are all introduced in one level, and are free in it.
        var areBoostersNew = app.Game.MyDB.IsBoosterFree(RewardTypes.MagicBowl);
        var advice = MyMatch3BoosterManager.CheckRecommendationBooster(app.Levels.Results, app.Game.TutorialManager, dice);
        recommended = usable.FindAll(item => !areBoostersNew && item.BoosterType == advice);
        // The first match wins, and the word completes the text key: with a recommended booster
        // the key is Boosters/Advice. After a loss, Advice and Choose give way to Lost/TakeHelp,
        // while Later and New stay.
        var heading = Boosters.All(item => item.IsLocked) ? "Later"
            : areBoostersNew ? "New"
            : recommended.Count > 0 ? "Advice"
            : "Choose";
        var offersHelp = isRetry && heading is ("Advice" or "Choose");
        var invitation = Texts[offersHelp ? "Lost/TakeHelp" : $"Boosters/{heading}"];
        var info = Caption(invitation);
        foreach (var item in Boosters)
        {
            // Describes the booster while it is selected. Deselecting it, or pressing an unlimited
            // one that was never selected, shows the invitation.
            item.Pressed += () =>
                info.Words = item.IsSelected ? Texts[Globalvariables.boosterClaimPopupInfoTextKey + item.BoosterType] : invitation;
        }

        var offered = usable.FindAll(item => randomBoosters.Contains(item.BoosterType));
        var offersBooster = watchReward is null && offered.Count > 0 && Ui.Ads.IsReady;
        currentBooster = offersBooster ? dice.Pick(offered) : null;
        adReward = currentBooster is null ? watchReward : new(GetBoosterReward(currentBooster.BoosterType), 1);
        // Readiness is asked again because a watchReward reaches this point without having been
        // checked for it.
        if (adReward is { } gift && Ui.Ads.IsReady)
        {
            var randomBoosterImg = Words.Icon(Ui.Art.GetRewardSprite(gift.SelectRewardType));
            WatchAdPlayButton = Ui.AdButton(Words.Join(["+", randomBoosterImg]), this, width: 280, height: 132);
        }

        PlayButton = Ui.MainButton(Texts[isRetry ? "Button/TryAgain" : "Button/Play"], PlayButtonClicked);
        PlayButton.Size = new(WatchAdPlayButton is null ? 620 : 484, 180);
        PlayButton.FontSize = 104;
        PlayButton.IsCostly = costsLife;
        if (areBoostersNew && usable is [var first, ..])
        {
            // A press on any booster ends the tutorial, not just on the one under the arrow, and
            // the Play button then draws attention to itself.
            first.SetTutorialMode(() => PlayButton.Content.DoClickAnimation());
            foreach (var item in Boosters) item.Pressed += first.EndTutorialMode;
        }

        if (BoosterRushStrip.FindStreak(app) is { Step: > 0 } streak && !app.Levels.IsAnyBoosterDisabled(level))
            boosterAlterNative = new(Ui, streak.Step, streak.Explain);

        // The emblem floats above the panel instead of standing behind it.
        if (look.MakeEmblem(Ui, 460) is { } emblem) SetFigure(emblem, hiddenHeight: -40);
        // Without data the list is empty, and TargetPanel then shows coins as the goal.
        var goals = new TargetPanel(Ui, [.. data?.targetItems.Select(goal => (goal.type, goal.targetItemAmount)) ?? []], data, look);
        var tag = look.MakeTag(Ui);
        if (tag is not null) Content.Padding = Content.Padding with { Top = 56 };
        Content.Spacing = Gap.Small + 4;
        // Records compare by value, so the Tag alone tells Bonus from Normal.
        var task = Texts[look == DifficultyLook.Bonus ? "Level/BonusTask" : "Level/Goals"];
        var lives = isRetry && costsLife
            ? new LivesRow(Ui, app.Game.HeartRefillTimer, wasLifeLost: !app.SceneController.startedLevelWithUnlimitedLife) : null;
        Content.Put(tag, lives, Caption(task), goals);
        Content.Put(app.Make(app.Sockets.LevelInserts, InnerWidth));
        Content.Put(info, new Row(Gap.Medium, Boosters), boosterAlterNative);
        Content.Put(new Row(Gap.Small, PlayButton, WatchAdPlayButton) { Padding = new(0, Gap.Medium, 0, 0) });

        var strip = app.Make(app.Sockets.LevelStrips, StripWidth).FirstOrDefault();
        // The sign for new items is left out after a loss. Otherwise it may show if there is no
        // strip, or if neither an emblem nor a streak already takes up space.
        var hasRoom = !isRetry && (strip is null || (look.Emblem is null && boosterAlterNative is null));
        Below.Put(strip, hasRoom ? NewItemUnlockView.CheckForNewItemUnlockView(app, level) : null);
    }

    /// <summary>Selects these boosters for the player, if they are available.</summary>
    public void PreSelectBoosters(IReadOnlyList<Match3BoosterType> preSelectedboosterTypes)
    {
        foreach (var item in Boosters.Where(item => preSelectedboosterTypes.Contains(item.BoosterType))) item.PreSelect();
    }

    public void WatchAds()
    {
        if (Ui.ImmidiateClickDetect.IsImmidiateClick(nextClickGap: 1)) return;
        // Checked before the advertisement, so that the player does not watch one for a level that
        // cannot start.
        CloseIfOutOfLives();
        if (LacksLives) return;
        // The statistics know the two offers by these old names.
        Ui.Ads.ShowRewardedAd(this, shown: null, currentBooster is null ? WatchAdTypes.DailyQuest : WatchAdTypes.LevelExtraMoveFromPlay);
    }

    public void GiveAdWatchReward()
    {
        // Once Selection exists the level is starting, and a late or repeated call grants nothing.
        if (adReward is not { } gift || Selection is not null) return;
        Ui.Game.Rewards.Grant([gift]);
        AdPaid?.Invoke();
        // The reward is granted even if the panel was closed meanwhile. Only the start of the
        // level is skipped.
        if (!IsOpen) return;
        // Comes after Grant, because a booster with an empty stock cannot be selected.
        if (currentBooster is not null) PreSelectBoosters([currentBooster.BoosterType]);
        StartGame();
    }

    protected override void Opened()
    {
        boosterAlterNative?.ShowStep();
        if (isRetry) PlayButton.Begin(Clock).Wait(2).Then().Breathe(1.04f, 0.6);
        if (look.Emblem is not null) Content.Begin().Wait(0.3).Shake(10, 0.3);
        foreach (var (i, item) in recommended.Index())
        {
            // The first booster starts after 0.6 seconds and each further one 0.15 later, so that
            // they move as a wave.
            var motion = item.Content.Begin().Wait(0.6 + 0.15 * i).Grow(1.12f, 0.2, AutoEase.SineInOut)
                .Then().Shrink(1, 0.3, AutoEase.SineInOut).Wait(1).Loop();
            foreach (var other in Boosters) other.Pressed += motion.Stop;
        }
    }

    private LevelEnterBoosterItem NewItem(GameApp app, Match3BoosterType type, bool isDisabled)
    {
        var item = new LevelEnterBoosterItem(Ui, type, !app.Game.MyDB.IsUnlocked(type), isDisabled);
        item.Missed += _ => app.Find<BoosterOfferFeature>()?.OpenNotEnoughBooster(type, item.RefreshAfterBuy);
        return item;
    }

    private Label Caption(Words words)
    {
        var caption = Ui.Caption(words);
        caption.Colour = look.Letters;
        caption.Wraps = false;
        return caption;
    }

    private void CloseIfOutOfLives()
    {
        LacksLives = costsLife && !Ui.Game.HeartRefillTimer.CanPlay;
        if (LacksLives) Close();
    }

    private void PlayButtonClicked()
    {
        if (!Ui.ImmidiateClickDetect.IsImmidiateClick(nextClickGap: 1)) StartGame();
    }

    /// <summary>
    /// Selection is set before Close, so whoever waits for the closing finds it filled. Unlimited
    /// boosters are added without having been selected, with a flag that sets them apart. A panel
    /// that is already closed is left alone, so a second call does not replace Selection.
    /// </summary>
    private void StartGame()
    {
        if (!IsOpen) return;
        CloseIfOutOfLives();
        if (LacksLives) return;
        Selection = new();
        foreach (var item in Boosters.Where(item => item.IsSelected || item.IsUnlimited)) Selection.Add(item.BoosterType, item.IsUnlimited);
        Close();
    }

    /// <summary>
    /// Relies on Booster.Of knowing the type, as a null would throw here.
    /// </summary>
    private static RewardTypes GetBoosterReward(Match3BoosterType type) => Booster.Of(type)!.Reward;
}
