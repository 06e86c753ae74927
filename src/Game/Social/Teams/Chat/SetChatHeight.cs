using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// The button that returns to the newest message. It is shown while the player scrolls through older ones, and a little longer.
/// </summary>
public sealed class SetChatHeight : Button
{
    private const float MinDistanceFromEnd = 200;
    private const double SecondsToStay = 4;

    private readonly ScrollView uiScrollRect;
    private Motion? showing;

    internal SetChatHeight(Ui ui, ScrollView uiScrollRect) : base(ui.Art["ui/ButtonRound"])
    {
        this.uiScrollRect = uiScrollRect;
        Name = "Newest message";
        IsVisible = false;
        Size = new(100);
        Anchor = new(1);
        Place = new(-76);
        Content.Add(ui.Picture("people/Down", 64));
        Pressed += GotoBottom;
        uiScrollRect.Scrolled += OnValuUpdate;
    }

    public void GotoBottom() => uiScrollRect.ScrollTo(uiScrollRect.End, 0.5);

    private void OnValuUpdate()
    {
        showing?.Stop();
        IsVisible = IsOnStage && uiScrollRect.Offset <= uiScrollRect.End - MinDistanceFromEnd;
        if (IsVisible) showing = Begin().Wait(SecondsToStay).Then(TurnOffButtons);
    }

    private void TurnOffButtons() => IsVisible = false;
}
