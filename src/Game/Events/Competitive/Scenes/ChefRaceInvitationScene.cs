/*
 * Joins a race from its invitation, then asks for help on the track.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefRaceInvitationScene : RivalScene
{
    protected override void Build()
    {
        var invitation = Open<Vexo_CommonEventInfos>(Race().Shown);
        Step("play", () => Click(invitation.StartButton));
        // The pattern allows a single panel, so the invitation must have closed.
        Expect("the race is on", () => Ui.Panels is [Vexo_ChefRace_PlayAreaPopup]);
        Step("ask for help", () => Click(Ui.Panels[0].Body.Children.First(part => part.Name == "Help")));
    }
}
