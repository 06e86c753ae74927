/*
 * Draws a puppet in a round window above a progress bar, both for the mode that isn't current.
 * SetData is registered with ui.Follow and works out everything from the save, so the button keeps
 * no mode of its own. It replaces the puppet only when the person changes, and touches the skin
 * and the bar only when the percentage differs from shownPercent.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>
/// The round button that switches between the baker's and the dog's rooms. It shows the owner of the other rooms, and the progress there.
/// </summary>
public sealed class CharacterIconDataSet : Button
{
    public const string ButtonName = "Switch rooms";

    private readonly Ui ui;
    private readonly InitializerManager areas;
    private readonly Node window;
    private readonly ProgressBar progressImage;
    private Puppet? uiButtonIcon;
    /// <summary>
    /// The percentage last drawn, or null if the present puppet hasn't been dressed for one yet.
    /// </summary>
    private float? shownPercent;

    public CharacterIconDataSet(Ui ui, InitializerManager areas, Action switchCharType) : base(ui.Art["ui/ButtonRound"])
    {
        this.ui = ui;
        this.areas = areas;
        Name = ButtonName;
        Size = new(156);
        Clock = ui.Stage.Clocks.Real;
        window = Content.Add(new Node { Size = new(128), HidesOverflow = true, Corner = 64 });
        progressImage = Add(new ProgressBar(ui.Stage, 212, ProgressFill.Green) { Anchor = new(0.5f, 1), Y = 4, Scale = 0.82f });
        Pressed += switchCharType;
        ui.Follow(this, SetData);
    }

    public void SetData()
    {
        var otherMode = areas.Save.CurrentMode == CharType.Pet ? CharType.Character : CharType.Pet;
        var area = areas.Save.GetCurrentAreaIdByMode(otherMode);
        // After the last room, the number is that of a room that doesn't exist yet.
        var lastNumber = areas.AreaManager.GetMaxAreaCount(otherMode);
        // With 5 rooms, all finished, the current number is 6. The minimum turns it into 5, whose
        // progress is then shown.
        var percent = areas.TaskManager.GetAreaTaskProgress(area with { Number = Math.Min(area.Number, lastNumber) });

        var person = otherMode == CharType.Pet ? "Dog" : "Baker";
        if (uiButtonIcon?.Name != person)
        {
            uiButtonIcon?.Remove();
            uiButtonIcon = window.Add(new Puppet(ui.Art, person, unit: otherMode == CharType.Pet ? 0.54f : 0.42f));
            // The new puppet needs its skin even if both modes stand at the same percentage. Null
            // gets it past the comparison below.
            shownPercent = null;
            uiButtonIcon.Place = new Vector2(64, 60) - uiButtonIcon.Face;
        }

        if (percent == shownPercent) return;
        uiButtonIcon.ChangeSkin(percent >= 100 ? "Happy" : "", ui.Game.Log);
        shownPercent = percent;
        // The cast cuts off the decimals, so 99.9 shows as 99% and the bar doesn't claim 100% too
        // early.
        progressImage.Text = $"{(int)percent}%";
        progressImage.FillTo(percent / 100, 0.8);
    }
}
