using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The wheel itself: disc, prizes, lamps and pointer.</summary>
public sealed class Vexo_SpinWheelRotator : Node
{
    private const double SpinTime = 5;
    private const double WindUpTime = 0.3;
    private const float WindUpAngle = 8;
    private const float Radius = 450;

    /// <summary>With a higher value, the wheel slows down sooner and creeps longer from slot to slot.</summary>
    private static readonly double[] spinCurves = [2.9, 3.2, 3.5];

    public bool isSpinnerRunning { get; private set; }

    /// <summary>The slot at which the pointer points. The wheel turns to negative angles, so the first remainder may be negative.</summary>
    public int Slot => (SlotAt(spinObj.Turn) % spinWheelItems.Count + spinWheelItems.Count) % spinWheelItems.Count;

    private readonly Ui ui;
    private readonly Sprite spinObj;
    private readonly Sprite pointer;
    private readonly Sprite[] lamps;
    private readonly List<Vexo_SpinWheelItemView> spinWheelItems = [];
    private Motion? blinking;

    public Vexo_SpinWheelRotator(Ui ui)
    {
        this.ui = ui;
        Clock = ui.Stage.Clocks.Real;
        spinObj = Add(ui.Picture("minigames/WheelDiscFree"));
        Add(ui.Picture("minigames/WheelRim"));
        lamps = [Add(ui.Picture("minigames/WheelLamps1")), Add(ui.Picture("minigames/WheelLamps2"))];
        Add(ui.Picture("minigames/WheelHub"));
        pointer = Add(new Sprite(ui.Art["minigames/WheelPointer"]) { Pivot = new(0.5f, 0.19f), Y = -478 });
        Blink(0.5);
    }

    public void Init(Vexo_SpinWheelSO wheel)
    {
        spinWheelItems.ForEach(slot => slot.Remove());
        spinWheelItems.Clear();
        spinObj.Picture = ui.Art[wheel.SpinWheelBgSprite];
        spinObj.Turn = 0;
        for (var slot = 0; slot < wheel.Items.Count; slot++)
            spinWheelItems.Add(spinObj.Put(new Vexo_SpinWheelItemView(ui, wheel, slot), Radius, Radius));
        foreach (var (slot, item) in spinWheelItems.Index()) item.itemImage.Pop(0.1 + 0.03 * slot, 0.16);
    }

    /// <param name="stopped">Called when the prize is under the pointer.</param>
    /// <param name="ended">Called when the player has had time to look at the prize.</param>
    public void StartSpinner(int slot, Action stopped, Action ended)
    {
        var hold = ui.Block("the wheel turns", Life);
        isSpinnerRunning = true;
        var power = ui.Game.DiceFor("spin curves").Pick(spinCurves);
        var from = spinObj.Turn + WindUpAngle;
        // About one turn a second, until the slot is at the top, under the pointer.
        var to = (float)(-360 * SpinTime) - spinWheelItems[slot].Turn;

        Blink(0.09);
        ui.Stage.Sound("WheelStart");
        spinObj.RotateTo(from, WindUpTime, AutoEase.SineOut).Then().RotateTo(to, SpinTime, Curve).Then(Stop).Wait(1).Then(() =>
        {
            Blink(0.5);
            spinObj.Turn %= 360;
        }).Wait(0.2).Then(() =>
        {
            isSpinnerRunning = false;
            hold.Dispose();
            ended();
        });

        // The moment of each tick is calculated beforehand, so none is missed however long a frame takes.
        var ticks = Begin().Wait(WindUpTime);
        var previousSlot = SlotAt(from);
        for (var time = 0.0; time < SpinTime; time += Clock.Frame)
        {
            var currentSlot = SlotAt(float.Lerp(from, to, (float)Curve(time / SpinTime)));
            if (currentSlot != previousSlot) ticks.Then(Flick);
            ticks.Wait(Clock.Frame);
            previousSlot = currentSlot;
        }

        // From 0 to 1, ever slower.
        double Curve(double t) => 1 - Math.Pow(1 - t, power) * (1 + 0.6 * t);

        void Stop()
        {
            Blink(0.12, isTogether: true);
            spinWheelItems[slot].itemImage.Grow(1.45f, 0.25, AutoEase.BackOut).Wait(0.6).Grow(1, 0.25);
            stopped();
        }
    }

    private int SlotAt(float turn) => (int)Math.Floor(turn * spinWheelItems.Count / 360 + 0.5);

    private void Flick()
    {
        ui.Stage.Sound("WheelTick");
        pointer.RotateTo(24, 0.035).Then().RotateTo(0, 0.28, AutoEase.BackOut);
    }

    private void Blink(double seconds, bool isTogether = false)
    {
        blinking?.Stop();
        blinking = Begin().Then(() => Light(isOn: true)).Wait(seconds).Then(() => Light(isOn: false)).Wait(seconds).Loop();

        void Light(bool isOn)
        {
            lamps[0].IsVisible = isOn;
            lamps[1].IsVisible = isTogether ? isOn : !isOn;
        }
    }
}
