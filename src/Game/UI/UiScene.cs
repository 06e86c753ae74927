using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.UI;

/// <summary>A small scene with a new player, whose save is discarded afterwards.</summary>
public abstract class UiScene : SmallScene
{
    /// <summary>
    /// Returns the text to use instead of a file in assets/data, or null for the real file. Tests use it to be independent of the
    /// designers' numbers.
    /// </summary>
    public Func<string, string?> Figures { private get; set; } = _ => null;

    protected AssetFiles Assets { get; } = new(AssetFolder.Find());

    protected GameRoot Game => Ui.Game;

    protected Ui Ui => field ??= new(NewGame(), Stage, Input);

    /// <summary>Nodes that a scene adds are behind the panels that it opens.</summary>
    protected override Node Ground => Ui.SceneLayer;

    /// <summary>Override this to change the options of the scene's game.</summary>
    protected virtual GameOptions ChangeOptions(GameOptions usual) => usual;

    /// <summary>Stands in for an action that doesn't matter in the scene.</summary>
    protected static void DoNothing()
    {
    }

    /// <summary>Lets time pass until the cloud has answered.</summary>
    protected T Await<T>(Task<T> task)
    {
        for (var tries = 0; !task.IsCompleted && tries < 1000; tries++)
        {
            Game.Clocks.Mailbox.Settle();
            if (!task.IsCompleted) Game.Clocks.Advance(0.02);
        }
        return task.IsCompleted ? task.Result : throw new TimeoutException("The scene's cloud does not answer.");
    }

    private GameRoot NewGame()
    {
        var usual = new GameOptions
        {
            Clocks = Stage.Clocks,
            Log = Stage.Log,
            ReadData = name => Figures(name) ?? Assets.ReadIfThere($"data/{name}"),
        };
        var game = new GameRoot(ChangeOptions(usual));
        Stage.Root.Life.Own(game);
        return game;
    }
}
