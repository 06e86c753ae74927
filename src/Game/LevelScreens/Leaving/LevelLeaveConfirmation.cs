using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>How far the goals are, and what it would cost to leave now.</summary>
internal sealed class LevelLeaveConfirmation : Column
{
    private static readonly Colour Missing = Colour.Of("#d8283c");
    private static readonly Colour Met = Colour.Of("#2f8f14");

    /// <param name="isOwn">The play is the player's own: something is at stake.</param>
    public LevelLeaveConfirmation(GameApp app, MyCandyLevelMaster play, bool isOwn) : base(Gap.Small)
    {
        var ui = app.Ui;
        FillsWidth = true;
        var goals = play.Goals.Targets.Select(goal => Goal(ui, Match3TargetItemsImages.Of(goal.Type, play.Data), goal.Current, goal.Amount)).ToList();
        if (goals.Count == 0) goals.Add(new(0, ui.Picture("rewards/Coin", 124), ui.Text($"{play.Goals.Coins?.ExtraCoinAmount ?? 0}")));
        Put(ui.Inset(goals));
        if (!isOwn) return;
        var losesLife = !app.SceneController.startedLevelWithUnlimitedLife;
        var board = new LossCollectionBoard(app, losesLife);
        var key = (board.Children.Count, losesLife) switch { (0, _) => "Quit/Progress", (1, true) => "Quit/Price", _ => "Quit/Stakes" };
        Put(ui.Caption(ui.Texts[key]), board.Children.Count > 0 ? board : null);
    }

    private static Column Goal(Ui ui, string icon, int current, int amount)
    {
        var picture = ui.Picture(icon, 124);
        if (current >= amount) picture.Add(ui.Picture("ui/Checkmark", 70)).Anchor = new(0.88f, 0.8f);
        var count = ui.Text(Words.Join(Words.Plain($"{current}").In(current >= amount ? Met : Missing), $"/{amount}"));
        count.Wraps = false;
        return new(0, picture, count) { Least = new(150, 0) };
    }
}
