using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>The progress of a request for lives: a heart that fills from below, and a bar.</summary>
internal sealed class HeartMeter : Row
{
    private const float HeartSize = 104;
    private const double FlightSeconds = 0.45;

    private readonly Ui ui;
    private readonly Sprite glass;
    private readonly FillHeart heart;
    private readonly ProgressBar bar;
    private float share;
    private double landingTime;

    public HeartMeter(Ui ui, float barWidth) : base(Gap.Small)
    {
        this.ui = ui;
        Clock = ui.Stage.Clocks.Real;
        glass = ui.Picture("people/LifeEmpty", HeartSize);
        heart = glass.Add(new FillHeart(ui.Art["rewards/Life"]) { Size = new(HeartSize), Pivot = TopLeft });
        bar = new ProgressBar(ui.Stage, barWidth);
        var words = ui.Text(ui.Texts["Chat/Asking"], TypeSize.Small - 2, Align.Left);
        words.Wraps = false;
        Put(glass, new Column(0, words, bar) { Align = Align.Left, MaxWidth = barWidth });
    }

    /// <summary>
    /// Shows the lives that a request has received. Called four times a second, but does nothing while a heart is on its way.
    /// </summary>
    public void Show(HeartRequest request, bool isAtOnce)
    {
        if (Clock.Now < landingTime) return;
        bar.Text = $"{request.HeartCount}/{request.Total}";
        var from = share;
        var to = Math.Min(1, request.HeartCount / (float)Math.Max(1, request.Total));
        share = to;
        if (isAtOnce)
        {
            SetLevel(to);
            return;
        }
        if (from == to) return;
        Begin().Change(0.35, t => SetLevel(float.Lerp(from, to, (float)t)));
        glass.Begin().GrowThrough([(1.25f, 0.1), (1, 0.12), (1.12f, 0.1), (1, 0.2)]);
    }

    /// <summary>Sends a heart in an arc from a button to the big heart, which fills only after that.</summary>
    public void FlyIn(Node from)
    {
        landingTime = Clock.Now + FlightSeconds;
        var flying = ui.Picture("rewards/Life", 72);
        flying.Floats = true;
        flying.Place = ToLocal(from.ToSurface(from.Size / 2));
        Add(flying).Begin().JumpTo(glass.X, glass.Y, height: 110, FlightSeconds).Then(() =>
        {
            ui.Stage.Sound("UiHeartCollect");
            flying.Remove();
        });
    }

    private void SetLevel(float level)
    {
        heart.Level = level;
        bar.Value = level;
    }

    private sealed class FillHeart(Picture picture) : Sprite(picture)
    {
        /// <summary>
        /// The distance from the top of the picture to the surface of the filling, as a share of the picture's height. Even the lowest
        /// surface is well above the bottom, where the heart is too narrow to show a filling.
        /// </summary>
        private const float LowestSurface = 0.76f, HighestSurface = 0.16f;

        public float Level { get; set => Set(ref field, value); }

        protected override void Paint(Painter painter)
        {
            if (Level <= 0) return;
            var surface = Level >= 1 ? 0 : Height * float.Lerp(LowestSurface, HighestSurface, Level);
            painter.BeginClip(0, surface, Width, Height - surface);
            base.Paint(painter);
            painter.EndClip();
        }
    }
}
