using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The top of the Team page for players without a team. The cooks bob up behind their counter.</summary>
public sealed class CooksHead : Node
{
    /// <summary>The height without the counter's front, where the tabs stand.</summary>
    public const float HeightWithoutTabs = 480;

    public CooksHead(Ui ui)
    {
        Size = new(Stage.Width, 590);
        Pivot = TopLeft;
        Clock = ui.Stage.Clocks.Real;
        var counterFront = new Platform.Interface.Row(spacing: 0)
        {
            Fill = Colour.Of("#0b5563"),
            Size = new(Width, 130),
            Pivot = TopLeft,
            Y = HeightWithoutTabs - 10,
        };
        Add(counterFront);
        var cooks = Add(new Sprite(ui.Art["people/TeamCooks"]) { Pivot = new(0, 1), Y = 500, Stretch = new(1, 0.8f) });
        cooks.Begin().Wait(0.1).Then().ScaleTo(1, 1, 0.45, AutoEase.BackOut);
        Add(new Ribbon(ui, ui.Texts["Team/Teams"], Theme.Pink) { Place = new(Width / 2, 88) });
        Add(ui.RoundButton("About teams", "ui/Help", InfoClick, size: 96)).Place = new(Width - 70, 170);

        void InfoClick() => ui.PopupManager.WhichPopupOn(SelectPopup.InfoPopup, isOffOtherPopup: false);
    }
}
