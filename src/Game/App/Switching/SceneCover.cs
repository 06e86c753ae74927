using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Hides the whole surface while what lies behind it is changed.</summary>
public abstract class SceneCover : Control
{
    protected const double FadeTime = 0.2;

    /// <summary>Nothing shines through any more.</summary>
    public bool IsDown { get; protected set; }

    /// <summary>The scene behind it stands, with all that it waited for.</summary>
    public bool IsSceneReady { get; set; }

    /// <summary>It has been seen long enough.</summary>
    public bool MayLift { get; protected set; }

    protected SceneCover(Ui ui)
    {
        Size = ui.Stage.Root.Size;
        Pivot = default;
        Clock = ui.Stage.Clocks.Real;
        IsModal = true;
    }

    /// <summary>From now on presses reach what lies behind it.</summary>
    public virtual void Lift()
    {
        IsSolid = false;
        FadeOut(FadeTime, AutoEase.QuadOut).Then(Remove);
    }
}
