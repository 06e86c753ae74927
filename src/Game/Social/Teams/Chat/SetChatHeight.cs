using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The way back to the newest message. It is there while the player scrolls further up, and a little longer.</summary>
public sealed class SetChatHeight : Button
{
    private const float ShownFrom = 200;
    private const double Stays = 4;

    private readonly ScrollView list;
    private Motion? showing;

    internal SetChatHeight(Ui ui, ScrollView list) : base(ui.Art["ui/ButtonRound"])
    {
        (this.list, Name, Size, Anchor, Place, IsVisible) = (list, "Newest message", new(100), new(1), new(-76), false);
        Content.Add(ui.Picture("people/Down", 64));
        Pressed += GotoBottom;
        list.Scrolled += OnValuUpdate;
    }

    public void GotoBottom() => list.ScrollTo(list.End, 0.5);

    private void OnValuUpdate()
    {
        showing?.Stop();
        (IsVisible, Opacity) = (IsOnStage && list.Offset <= list.End - ShownFrom, 1);
        if (IsVisible) showing = Begin().Wait(Stays).Then().FadeOut(0.2).Then(() => IsVisible = false);
    }
}
