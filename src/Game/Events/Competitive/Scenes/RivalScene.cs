/*
 * Gives the contest scenes their common setup. A scene first plugs in an event's feature, then
 * joins the contest or starts a duel, which also moves the calendar, and at last opens the screen
 * that fits the state reached.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

/// <summary>A small scene of an event with made-up rivals. The player is called Amara.</summary>
public abstract class RivalScene : EventScene
{
    protected int Coins => Game.MyDB.GetRewardData(RewardTypes.Coin);

    protected T Plug<T>(T feature, string eventName) where T : IFeature
    {
        // The teams feature marks this setup as done, so a scene with several events runs it once.
        if (App.Find<TeamsFeature>() is null)
        {
            App.Plug(new SocialDataFeature());
            App.Plug(new TeamsFeature());
            Game.SPrefs.SetString(DBKeys.Login_UserName, "Amara");
            Game.SPrefs.SetInt(DBKeys.FrameKey, 1);
            Game.SPrefs.SetInt(DBKeys.Level, 57);
        }

        // This moves the calendar to a day of the event, which can end an event from an earlier
        // call.
        Reach(eventName);
        return App.Plug(feature);
    }

    protected Vexo_CommonEventStartCheck Race() => Plug(new ChefRaceFeature(), EventKeys.ChefRace).Contest!;

    protected Vexo_CommonEventStartCheck Spring() => Plug(new LeaderboardEventsFeature(), EventKeys.SpringMasters).SpringMasters!;

    protected Vexo_CommonEventStartCheck Bombs() => Plug(new LeaderboardEventsFeature(), EventKeys.BombDash).BombDash!;

    /// <summary>Joins a contest, lets some minutes pass, and adds points.</summary>
    protected Vexo_CommonEventStartCheck Join(Vexo_CommonEventStartCheck contest, double minutesAgo, int points)
    {
        contest.Rules.ActivateEvent();
        // The jump must follow the activation, or the contest would start after it and no time
        // would have passed for the rivals.
        Game.Calendar.Jump(TimeSpan.FromMinutes(minutesAgo));
        contest.Rules.AddScore(points);
        return contest;
    }

    /// <summary>Starts a duel, adds points, and lets a share of its time pass.</summary>
    protected ChefBattleFeature Fight(double timeShare, int points)
    {
        var battle = Plug(new ChefBattleFeature(), EventKeys.ChefBattle);
        battle.Event.Controller.ActivateLightningClash();
        battle.Event.Controller.IncreaseScore(points);
        // A share above 1 ends the duel: with 1.1, a duel of 10 minutes is left 11 minutes after
        // its start.
        Game.Calendar.Jump(TimeSpan.FromMinutes(battle.Event.Controller.Data.PlayBackTimerTime * timeShare));
        return battle;
    }

    protected T Open<T>(Vexo_MyEventsInitializer shown) where T : Popup
    {
        shown.UnlockedBtnClick();
        // The click must leave a panel of type T on top, or the cast throws.
        return (T)Ui.Panels[^1];
    }
}
