using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Hides the whole surface while the scene behind it changes.</summary>
public abstract class SceneCover : Control
{
    protected const double FadeTime = 0.2;

    /// <summary>Whether the cover hides everything.</summary>
    public bool IsDown { get; protected set; }

    /// <summary>Whether the scene behind the cover is complete.</summary>
    public bool IsSceneReady { get; set; }

    /// <summary>Whether the cover was visible long enough.</summary>
    public bool MayLift { get; protected set; }

    protected SceneCover(Ui ui)
    {
        this.CoverStage(ui);
        Clock = ui.Stage.Clocks.Real;
        IsModal = true;
    }

    /// <summary>Fades the cover out. Presses reach the scene behind it at once.</summary>
    public virtual void Lift()
    {
        IsSolid = false;
        FadeOut(FadeTime, AutoEase.QuadOut).Then(Remove);
    }
}
