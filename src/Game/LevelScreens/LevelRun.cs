/*
 * Runs the way from the level popup through play and back home. The constructor registers
 * MakeScene for the play scene, ShowLevel for the level door, and an answer to the back action.
 * Pressing Play in the popup leads to Enter, which stores the chosen boosters and loads the play
 * scene, for which MakeScene builds the level and its screen. Follow then answers the steps of the
 * play with popups, which lead to a retry, to giving up or to Leave.
 */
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
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Leads the player from level to level: what it asks for, the play, what that has brought, and on to the next.</summary>
public sealed class LevelRun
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
    private readonly SceneController scenes;
    /// <summary>
    /// Carries the choice from Enter to MakeScene, which takes no arguments. It must be set before
    /// the play scene is loaded.
    /// </summary>
    private IReadOnlyList<Match3BoosterType> takenAlong = [];

    public LevelRun(GameApp app)
    {
        (scene, scenes) = (app.Scene, app.SceneController);
        (ui, stage, game, levels, audio, bursts) = (app.Ui, app.Ui.Stage, app.Game, app.Levels, app.Audio, app.Bursts);
        sounds = new Match3SoundController(audio, game.Clocks.Real);
        levels.PreCacheLevels();
        scenes.Register(SceneKind.Play, MakeScene);
        scenes.Arrived.Listen(kind =>
        {
            if (kind == SceneKind.Home) new BoosterUnlocks(game).CheckBoosterUnlocks();
        });
        app.Doors.Lead(Door.Level, _ => ShowLevel());
        // The earlier handler is kept before it is replaced, and still answers when no level is
        // open. If there was none, nothing happens then.
        var atHome = ui.BackWithNothingOpen;
        // Escape never loses a level: it asks.
        ui.BackWithNothingOpen = () => (Play is null ? atHome : AskToLeave)?.Invoke();
    }

    private void ShowLevel() => ShowLevel(isRetry: false);

    private void ShowLevel(bool isRetry)
    {
        var number = game.MyDB.CurrentLevel;
        // Without data for the current number there is no level to offer, so the player gets a
        // notice instead of the popup.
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
            // The stock is counted again after the purchase, so the slot in the open popup shows
            // the new amount.
            item.Missed += type => OfferBooster(type, offer => ui.Open(offer), () => item.Amount = stock.Count(type));
        }
        popup.Add(new HeartTimerTopPanel(ui) { Place = new(300, 74) });
        popup.Played += boosters => Enter(boosters);
        // The check is put off because Play closes the popup before it raises Played. By then, a
        // lives panel opened by Enter is among the panels and keeps a retrying player from being
        // sent home.
        popup.Closed += () => game.Clocks.Real.After(0, () =>
        {
            if (isRetry && ui.Panels.Count == 0) Leave();
        });
        ui.Open(popup);
    }

    private void Enter(IReadOnlyList<Match3BoosterType> boosters)
    {
        // Without a life the choice is not stored and no scene is loaded; the lives panel takes
        // over.
        if (!game.HeartRefillTimer.CanPlay)
        {
            OfferLives();
            return;
        }
        takenAlong = boosters;
        scenes.Load(SceneKind.Play);
    }

    private SceneContent? MakeScene()
    {
        var selection = new Match3BoosterItemSelection();
        foreach (var booster in takenAlong) selection.Add(booster);
        var number = game.MyDB.CurrentLevel;
        // Enter may yield no play; then there is no scene content either.
        if (levels.Enter(selection) is not { } play) return null;
        if (game.MyDB.IsBoosterFree(RewardTypes.MagicBowl)) game.SPrefs.SetInt(DBKeys.IsBoosterUnlockTutorialAvalible, 1);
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
            // Unlike the offer in the level popup, this one pauses the play. A purchase makes the
            // screen show its boosters anew.
            booster.Missed += type => OfferBooster(type, OpenOverPlay, shown.ShowBoosters);
        }
        sounds.Listen(play);
        // The listeners are attached before the play starts: PlayLevel is only handed over as
        // Start here, not called, so they can hear the first change of step.
        play.State.StepChanged += step => Follow(step, play, number);
        return new(shown, play) { Start = play.State.PlayLevel };
    }

    private void SayWhenItOpens(Match3BoosterType type) =>
        ui.Toast(stage.Texts["This booster will unlocked at level", Booster.Of(type)!.FreeLevel]);

    /// <summary>
    /// The caller chooses how the offer opens and what is refreshed after a purchase, so the same
    /// offer serves the popup and the running level.
    /// </summary>
    private void OfferBooster(Match3BoosterType type, Action<Dialog> open, Action bought)
    {
        var offer = new NotEnoughBooster(ui, game, type);
        offer.Bought += bought;
        open(offer);
    }

    private void OfferLives()
    {
        var panel = new MainHeartPanel(ui, game.HeartRefillTimer);
        // With a life, the level popup returns, as a retry if a level is still open. Without one,
        // an open level is left for home, and at home nothing more happens.
        panel.Closed += () =>
        {
            if (game.HeartRefillTimer.CanPlay) ShowLevel(isRetry: Play is not null);
            else if (Play is not null) Leave();
        };
        ui.Open(panel);
    }

    private void Follow(PlayStep step, MyCandyLevelMaster play, int number)
    {
        switch (step)
        {
            case PlayStep.News:
                // The hold is taken before the popup opens and released when it closes. Without
                // the release, the wait named News would stay taken.
                var read = play.State.Waits.Take("News");
                var news = new CandyInfoPopup(ui, play.Data.candyInfoData);
                news.Closed += read.Release;
                ui.Open(news);
                break;
            case PlayStep.OutOfMoves:
                OfferMoves(play);
                break;
            case PlayStep.Won:
                scenes.isWonLastLevel = true;
                ShowReward(play, number);
                break;
            case PlayStep.Stuck:
                // Sets neither the won nor the lost mark, and offers no retry.
                Say("Stuck").Closed += Leave;
                break;
            case PlayStep.Lost:
                // LevelRoadFeature reads this mark at home to decide whether the lives panel is
                // due.
                scenes.isLostLastLevel = true;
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
        // Equal drops become one picture with a count: two RocketHorizontal and one BlueColor give
        // two entries, with 2 and 1.
        var extras = offer.ToDropItemList().GroupBy(drop => drop).Select(same => (stage.Gallery[$"drops/{same.Key}"], same.Count()));
        var popup = new OutOfMovePopUp(ui, Missing(play), offer.moveCount, [.. extras], offer.coinAmount);
        popup.PlayedOn += () =>
        {
            // A refused purchase leaves the popup open, so the player can try again or give up.
            if (play.Offers.Purchase_SpecialOffer()) popup.Close();
            else popup.PlayOnButton.Begin().Shake(14, 0.35);
        };
        popup.GivenUp += play.State.GiveUp;
        ui.Open(popup);
    }

    private void ShowReward(MyCandyLevelMaster play, int number)
    {
        var stars = play.State.Reward?.Stars ?? 0;
        // The larger amount is shown, not the sum: a reward of 50 and a goal amount of 80 give 80.
        // With neither, it is 0.
        var coins = Math.Max(play.State.Reward?.Coins ?? 0, play.Goals.Coins?.Amount ?? 0);
        var popup = new LevelSuccessPopup(ui, number, coins, stars);
        popup.Continued += Leave;
        ui.Open(popup);
    }

    private void ShowSettings()
    {
        var popup = new LevelSettings(ui, audio, game.SPrefs, isInLevel: true);
        // The button exists because isInLevel is true.
        popup.LeaveButton!.Pressed += () =>
        {
            popup.Close();
            AskToLeave();
        };
        OpenOverPlay(popup);
    }

    private void AskToLeave()
    {
        // Outside the Playing step or during a lesson the request is dropped. The matched play is
        // kept, so quitting gives up that very level.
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

    private void Leave() => scenes.Load(SceneKind.Home);

    private Notice Say(string news)
    {
        // One name gives both text keys: Stuck leads to Stuck/Title and Stuck/Text. The notice is
        // returned so that a caller can act on its closing.
        var notice = new Notice(ui, stage.Texts[$"{news}/Title"], stage.Texts[$"{news}/Text"]);
        ui.Open(notice);
        return notice;
    }

    private List<(Picture Picture, int Amount)> Missing(MyCandyLevelMaster play) =>
        [.. play.Goals.Targets.Where(target => !target.IsMet).Select(target => (PictureOf(target.Type, play.Data), target.Left))];

    private Picture PictureOf(Match3TargetItemEnum target, CandyLevelData level) => stage.Gallery[GoalPictures.Of(target, level)];
}
