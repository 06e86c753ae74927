using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>What every screen is handed: the stage with its layers, the player's hands, the ground floor, and the shows that all share.</summary>
public sealed class Ui
{
    public GameRoot Game { get; }

    public Stage Stage { get; }

    public InputRouter Input { get; }

    public Gallery Art => Stage.Gallery;

    public Texts Texts => Stage.Texts;

    /// <summary>Holds the home, or a level.</summary>
    public Node SceneLayer { get; }

    /// <summary>Holds dialogs and full pages, the newest in front.</summary>
    public Node PanelLayer { get; }

    /// <summary>Holds what flies over the panels, and bubbles.</summary>
    public Node FlightLayer { get; }

    /// <summary>Holds what hides everything for a while.</summary>
    public Node CoverLayer { get; }

    public Ui(GameRoot game, Stage stage, InputRouter input)
    {
        (Game, Stage, Input) = (game, stage, input);
        (SceneLayer, PanelLayer, FlightLayer, CoverLayer) = (Layer("Scene"), Layer("Panels"), Layer("Flights"), Layer("Cover"));

        Node Layer(string name) => stage.Root.Add(new Node { Name = name, Size = stage.Root.Size, Pivot = default });
    }
}
