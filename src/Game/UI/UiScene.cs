using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.UI;

/// <summary>A small scene with a new player behind it, who is forgotten afterwards.</summary>
public abstract class UiScene : SmallScene
{
    /// <summary>Texts in the place of the files of assets/data. Tests have figures of their own, which no designer changes.</summary>
    public Func<string, string?> Figures { private get; set; } = _ => null;

    protected AssetFiles Assets { get; } = new(AssetFolder.Find());

    protected GameRoot Game => Ui.Game;

    protected Ui Ui => field ??= new(NewGame(), Stage, Input);

    /// <summary>What a scene puts on the stage lies behind the panels that it opens.</summary>
    protected override Node Ground => Ui.SceneLayer;

    /// <summary>What the scene's game is told from outside.</summary>
    protected virtual GameOptions Told(GameOptions usual) => usual;

    /// <summary>Lets the cloud answer before the scene goes on.</summary>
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
        var game = new GameRoot(Told(usual));
        Stage.Root.Life.Own(game);
        return game;
    }
}
