/*
 * Shows both duellists of a running duel under the level. The constructor builds faces, names and
 * empty point labels from the duel it is given, then follows the controller's current duel to fill
 * the labels and move the balance bar. If the duel is removed, the last scores stay on the strip.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The strip below the level's panel that shows the running duel.</summary>
public sealed class Vexo_ChefBattleLevelSidePanel : LevelStrip
{
    public Vexo_ChefBattleLevelSidePanel(ChefBattleFeature battle, Duel duel)
        : base(battle.Community.Ui, "races/StripChefBattle", battle.Shown.Title, Theme.Purple)
    {
        var community = battle.Community;
        var ui = battle.Community.Ui;
        var currentScore = AddDuellist(duel.Player, side: -1, Theme.Blue);
        var opponentScore = AddDuellist(duel.Opponent, side: 1, Theme.Red);
        var scoreSlider = Panel.Add(new BalanceBar(ui, 680) { Place = new(500, 282), Scale = 0.8f });
        (int, int)? shown = null;
        ui.Follow(this, () =>
        {
            // The controller builds a new Duel at each read, so the scores are compared and not
            // the objects. Null never equals a pair of scores, so the first pass fills the labels
            // even at 0 to 0.
            if (battle.Event.Controller.Duel is not { } now || shown == (now.CurrentScore, now.OppponentScore)) return;
            shown = (now.CurrentScore, now.OppponentScore);
            currentScore.Text = $"{now.CurrentScore}";
            opponentScore.Text = $"{now.OppponentScore}";
            scoreSlider.SetSlider(now.CurrentScore, now.OppponentScore);
        });

        // Returns the label for the duellist's points.
        Label AddDuellist(IBotData duellist, int side, Theme theme)
        {
            // The side mirrors the layout around x = 500: -1 puts the face at 128 and the points
            // at 320, 1 puts them at 872 and 680.
            Panel.Add(community.FaceButton(duellist, isPlayer: side < 0, 160)).Place = new(500 + side * 372, 188);

            var name = Panel.Add(ui.Heading(community.NameOf(duellist), 40, theme));
            name.Place = new(500 + side * 372, 310);
            name.SingleLineWidth = 190;

            var points = Panel.Add(ui.Heading("", 80, theme));
            points.Place = new(500 + side * 180, 176);
            points.Colour = Ink.Gold;
            return points;
        }
    }
}
