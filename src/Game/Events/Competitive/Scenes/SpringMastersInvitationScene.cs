/*
 * Accepts the Spring Masters invitation and checks that starting the contest also brings unlimited
 * lives.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class SpringMastersInvitationScene : RivalScene
{
    protected override void Build()
    {
        var invitation = Open<Vexo_CommonEventInfos>(Spring().Shown);
        Step("start", () => Click(invitation.StartButton));
        Expect("lives are unlimited", () => Game.MyDB.IsUnlimited(RewardTypes.Unlimited_Life));
    }
}
