using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Leads the player from level to level: what it asks for, the play, what that has brought, and on to the next.</summary>
public sealed class LevelRun : Control
{
    private static readonly Match3BoosterType[] TakenAlong = [Match3BoosterType.TNTAndKnife, Match3BoosterType.FlyingWhisk, Match3BoosterType.MagicBowl];

    public MyCandyLevelMaster? Play => scene.Play;

    private readonly Ui ui;
    private readonly CurrentScene scene;
    private readonly Stage stage;
    private readonly GameRoot game;
    private readonly PlayerLevels levels;
    private readonly AudioController audio;
    private readonly BurstLibrary bursts;
    private readonly Match3SoundController sounds;
    private readonly TitleScreen title;
    private Node? screen;

    public LevelRun(Ui ui, CurrentScene scene, PlayerLevels levels, AudioController audio, BurstLibrary bursts)
    {
        this.scene = scene;
        (this.ui, stage, game, this.levels, this.audio, this.bursts) = (ui, ui.Stage, ui.Game, levels, audio, bursts);
        (Size, Pivot) = (new(Stage.Width, Stage.Height), default);
        sounds = new Match3SoundController(audio, game.Clocks.Real);
        title = Add(new TitleScreen(stage));
        title.PlayButton.Pressed += ShowLevel;
        title.Settings.Pressed += () => ui.Open(new MySettingPanelControlls(ui, audio, game.SPrefs));
        audio.SetMusic("MainTheme");
        levels.PreCacheLevels();
        // A game that is closed in the middle of its fireworks still pays them.
        Life.AtEnd(() => Play?.Dispose());
    }

    /// <summary>Whoever is new is in the first level at once. Everybody else comes to the door.</summary>
    public void Start()
    {
        if (game.MyDB.CurrentLevel == 1) Enter([], isFirstThing: true);
    }

    /// <summary>Escape never loses a level: it asks.</summary>
    protected override bool Take(KeyPress key)
    {
        if (key.Key != Key.Escape || Play?.State.Step != PlayStep.Playing) return false;
        AskToLeave();
        return true;
    }

    private void ShowLevel() => ShowLevel(isRetry: false);

    private void ShowLevel(bool isRetry)
    {
        var number = game.MyDB.CurrentLevel;
        new BoosterUnlocks(game).CheckBoosterUnlocks();
        if (levels.GetLevelData(number) is not { } level)
        {
            Say("LastLevel");
            return;
        }
        var stock = new PlayerBoosters(game.MyDB, game.GameDelegates);
        var popup = new LevelEnterPopup(
            ui,
            number,
            [.. level.targetItems.Select(target => (PictureOf(target.type, level), target.targetItemAmount))],
            [.. TakenAlong.Select(type => (type, stock.Count(type)))],
            areBoostersNew: game.MyDB.IsBoosterFree(RewardTypes.MagicBowl),
            isDisabled: type => levels.IsBoosterDisabled(type, number));
        if (isRetry) popup.PlayButton.Text = stage.Texts["Button/TryAgain"];
        foreach (var item in popup.Boosters)
        {
            item.Refused += SayWhenItOpens;
            item.Missed += type => OfferBooster(type, offer => ui.Open(offer), () => item.Amount = stock.Count(type));
        }
        popup.Add(new HeartTimerTopPanel(ui) { Place = new(300, 74) });
        popup.Played += boosters => Enter(boosters);
        title.Sign.FadeOut(0.15);
        popup.Closed += () => title.Sign.FadeIn(0.25);
        ui.Open(popup);
    }

    private void Enter(IReadOnlyList<Match3BoosterType> boosters, bool isFirstThing = false)
    {
        if (!game.HeartRefillTimer.CanPlay)
        {
            OfferLives();
            return;
        }
        var selection = new Match3BoosterItemSelection();
        foreach (var booster in boosters) selection.Add(booster);
        var number = game.MyDB.CurrentLevel;
        if (levels.Enter(selection) is not { } play) return;
        if (game.MyDB.IsBoosterFree(RewardTypes.MagicBowl)) game.SPrefs.SetInt(DBKeys.IsBoosterUnlockTutorialAvalible, 1);
        scene.Show(SceneKind.Play, play);
        var shown = new PlayScreen(ui, play, number, bursts);
        shown.Settings.Pressed += () =>
        {
            // A lesson is finished or skipped first.
            if (play.Lesson.IsAnyTutorialActive) shown.Settings.Begin().Shake(8, 0.3);
            else ShowSettings();
        };
        foreach (var booster in shown.Boosters)
        {
            booster.Refused += SayWhenItOpens;
            booster.Missed += type => OfferBooster(type, OpenOverPlay, shown.ShowBoosters);
        }
        screen = Add(shown);
        sounds.Listen(play);
        play.State.StepChanged += step => Follow(step, play, number);
        title.IsVisible = !isFirstThing;
        if (isFirstThing) play.State.PlayLevel();
        else stage.Clocks.Real.Run(ComeIn(), shown.Life);

        IEnumerable<Wait> ComeIn()
        {
            shown.Opacity = 0;
            yield return stage.Ready(shown);
            shown.FadeIn(0.25).Then(() => title.IsVisible = screen != shown);
            play.State.PlayLevel();
        }
    }

    private void SayWhenItOpens(Match3BoosterType type) =>
        ui.Toast(stage.Texts["This booster will unlocked at level", Booster.Of(type)!.FreeLevel]);

    private void OfferBooster(Match3BoosterType type, Action<Dialog> open, Action bought)
    {
        var offer = new NotEnoughBooster(ui, game, type);
        offer.Bought += bought;
        open(offer);
    }

    private void OfferLives()
    {
        var panel = new MainHeartPanel(ui, game.HeartRefillTimer);
        panel.Closed += () =>
        {
            if (game.HeartRefillTimer.CanPlay) ShowLevel();
        };
        ui.Open(panel);
    }

    private void Follow(PlayStep step, MyCandyLevelMaster play, int number)
    {
        switch (step)
        {
            case PlayStep.News:
                var read = play.State.Waits.Take("News");
                var news = new CandyInfoPopup(ui, play.Data.candyInfoData);
                news.Closed += read.Release;
                ui.Open(news);
                break;
            case PlayStep.OutOfMoves:
                OfferMoves(play);
                break;
            case PlayStep.Won:
                ShowReward(play, number);
                break;
            case PlayStep.Stuck:
                Leave();
                Say("Stuck").Closed += ShowLevel;
                break;
            case PlayStep.Lost:
                Leave();
                ShowLevel(isRetry: true);
                break;
        }
    }

    private void OfferMoves(MyCandyLevelMaster play)
    {
        if (play.Offers.Current is not { } offer)
        {
            play.State.GiveUp();
            return;
        }
        var extras = offer.ToDropItemList().GroupBy(drop => drop).Select(same => (stage.Gallery[$"drops/{same.Key}"], same.Count()));
        var popup = new OutOfMovePopUp(ui, Missing(play), offer.moveCount, [.. extras], offer.coinAmount);
        popup.PlayedOn += () =>
        {
            if (play.Offers.Purchase_SpecialOffer()) popup.Close();
            else popup.PlayOnButton.Begin().Shake(14, 0.35);
        };
        popup.GivenUp += play.State.GiveUp;
        ui.Open(popup);
    }

    private void ShowReward(MyCandyLevelMaster play, int number)
    {
        var stars = play.State.Reward?.Stars ?? 0;
        var coins = Math.Max(play.State.Reward?.Coins ?? 0, play.Goals.Coins?.Amount ?? 0);
        var popup = new LevelSuccessPopup(ui, number, coins, stars);
        popup.Continued += () =>
        {
            Leave();
            ShowLevel();
        };
        ui.Open(popup);
    }

    private void ShowSettings()
    {
        var popup = new MySettingPanelControlls(ui, audio, game.SPrefs, isInLevel: true);
        popup.LeaveButton!.Pressed += () =>
        {
            popup.Close();
            AskToLeave();
        };
        OpenOverPlay(popup);
    }

    private void AskToLeave()
    {
        if (Play is not { State.Step: PlayStep.Playing, Lesson.IsAnyTutorialActive: false } play) return;
        var popup = new LevelQuitPopup(ui, Missing(play));
        popup.Quit += play.State.GiveUp;
        OpenOverPlay(popup);
    }

    private void OpenOverPlay(Dialog dialog)
    {
        dialog.PausesPlay = true;
        ui.Open(dialog);
    }

    private void Leave()
    {
        var (left, play) = (screen, Play);
        (screen, title.IsVisible) = (null, true);
        scene.Show(SceneKind.Home);
        left?.FadeOut(0.25).Then(() =>
        {
            left.Remove();
            play?.Dispose();
        });
    }

    private Notice Say(string news)
    {
        var notice = new Notice(ui, stage.Texts[$"{news}/Title"], stage.Texts[$"{news}/Text"]);
        ui.Open(notice);
        return notice;
    }

    private List<(Picture Picture, int Amount)> Missing(MyCandyLevelMaster play) =>
        [.. play.Goals.Targets.Where(target => !target.IsMet).Select(target => (PictureOf(target.Type, play.Data), target.Left))];

    private Picture PictureOf(Match3TargetItemEnum target, CandyLevelData level) => stage.Gallery[GoalPictures.Of(target, level)];
}
