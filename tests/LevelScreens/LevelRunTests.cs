using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Tests.Platform;

namespace Dornapel.Tests.LevelScreens;

/// <summary>Goes through whole levels with nothing but presses, from the title to the next level.</summary>
public sealed class LevelRunTests : IDisposable
{
    private const string Won = """{ "moves": 6, "colours": "bgyr", "goals": { "RedColor": 3 }, "board": ["......", "......", "..r...", "rr....", "......", "......"] }""";
    private const string Hard = """{ "candyInfoData": { "IsShowCandyInfo": true, "DropItemType": "Penguin", "headerText": "Penguins" }, "moves": 1, "colours": "bgyr", "goals": { "RedColor": 99 }, "board": ["......", "......", "..r...", "rr....", "......", "......"] }""";

    private readonly GameRoot game = new(new()
    {
        ReadData = name => name == "out-of-moves-offers.json" ? """[{ "coinAmount": 300, "moveCount": 5 }]""" : null,
    });

    private readonly TestStage stage;
    private readonly InputRouter input;
    private readonly PlayerLevels levels;
    private readonly LevelRun run;
    private readonly List<string> heard = [];

    public LevelRunTests()
    {
        stage = new TestStage(clocks: game.Clocks);
        input = new InputRouter(stage.Stage);
        var clips = ClipLibrary.Load(new(TestStage.Assets), Log.Silent);
        var files = new LoadLevelFromScriptable(name => name switch { "1.json" => Won, "2.json" => Hard, _ => null }, Log.Silent);
        var audio = new AudioController(new Mixer(game.Clocks.Real), new SoundLibrary("", Log.Silent), game.SPrefs, game.Clocks.Real);
        audio.Played += heard.Add;
        levels = new PlayerLevels(game, files, clips);
        var ui = new Ui(game, stage.Stage, input);
        run = ui.SceneLayer.Add(new LevelRun(ui, new(), levels, audio, stage.Bursts));
    }

    public void Dispose()
    {
        stage.Dispose();
        game.Dispose();
    }

    [Fact]
    public void A_level_is_won_and_leads_on_and_the_next_is_bought_back_and_left()
    {
        // A new player is in the first level at once.
        run.Start();
        SwapWhenReady();
        Until(() => Find("Continue") is not null);
        PassTime(2);
        using (stage.Draw()) Assert.Equal(2, game.MyDB.CurrentLevel);
        // A double click on Continue: its second half skips the flights.
        var place = Find("Continue")!.ToSurface(new(100, 50));
        for (var i = 0; i < 2; i++)
        {
            input.Take(new Pointer(PointerPhase.Down, place));
            input.Take(new Pointer(PointerPhase.Up, place));
            PassTime(0.2);
        }
        PassTime(4);

        Press("Play");
        Until(() => Find("Got it!") is not null);
        PassTime(1);
        Press("Got it!");
        SwapWhenReady();
        Until(() => Find("300") is not null);
        PassTime(0.5);
        Press("300");
        Assert.Equal((PlayStep.Playing, 5), (run.Play!.State.Step, run.Play.Moves.Left));
        PassTime(1);
        input.Take(new KeyPress(Key.Escape));
        PassTime(1);
        var now = game.Clocks.Game.Now;
        PassTime(1);
        Assert.Equal(now, game.Clocks.Game.Now);
        Press("Leave");
        PassTime(1);
        Assert.Equal((4, 2), (game.MyDB.GetRewardData(RewardTypes.Life), game.MyDB.CurrentLevel));
        Assert.NotNull(Find("Play"));
        Assert.Null(run.Play);
        Assert.Empty(stage.Log);
        string[] tunes = ["MainTheme", "GamePlayMusic", "LevelCompleteSpk", "LevelFailedSpk"];
        Assert.Equal(
            "MainTheme GamePlayMusic LevelCompleteSpk MainTheme GamePlayMusic GamePlayMusic LevelFailedSpk MainTheme",
            string.Join(' ', heard.Where(tunes.Contains)));
    }

    [Fact]
    public void Who_leaves_the_first_level_again_and_again_can_still_play_it()
    {
        for (var i = 0; i < 7; i++) levels.Enter()!.Dispose();
        Assert.Equal(1, game.MyDB.GetRewardData(RewardTypes.Life));
    }

    private void SwapWhenReady()
    {
        Until(() => run.Play?.State.Step == PlayStep.Playing);
        Assert.True(run.Play!.Level.Controls.OnSwap(new(2, 3), MyBoardItemSquarePosition.Down));
    }

    private void Press(string text)
    {
        var button = Find(text) ?? throw new InvalidOperationException($"There is no button {text}.");
        var middle = button.ToSurface(button.Size / 2);
        input.Take(new Pointer(PointerPhase.Down, middle));
        input.Take(new Pointer(PointerPhase.Up, middle));
        PassTime(1);
    }

    private TextButton? Find(string text) => All(stage.Root).OfType<TextButton>().LastOrDefault(button => button.Text == text);

    private static IEnumerable<Node> All(Node node) => node.Children.SelectMany(All).Prepend(node);

    private void Until(Func<bool> isSo)
    {
        for (var i = 0; !isSo(); i++)
        {
            Assert.True(i < 600, $"The play hangs at {run.Play?.State.Step}.");
            PassTime(0.1);
        }
    }

    private void PassTime(double seconds)
    {
        game.Clocks.Advance(seconds);
        game.Clocks.Real.ShowMotions();
    }
}
