using Dornapel.Game.Play;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>Hands a play to robots, one at a time.</summary>
/// <param name="dice">The robots' own: what they think about changes nothing on the board.</param>
public sealed class Match3AIAutoPlayer(MyCandyLevelMaster play, Dice dice)
{
    public IAutoPlayAI_Player ActiveAIAgent { get; private set; } = new NullAI();

    public bool IsAnyAgentActive => ActiveAIAgent.IsRunning;

    public void StartSimpleAIAgentAutoPlay() => StartAutoPlay(AIAgentKind.Simple);

    public void StartSemiProAutoPlayModule() => StartAutoPlay(AIAgentKind.SemiProfessional);

    /// <summary>The testers' third robot is a second one of the middle kind. The one that weighs every move is for measuring levels.</summary>
    public void StartProfessionalAutoPlayModule() => StartAutoPlay(AIAgentKind.SemiProfessional);

    public void StartAggressiveAIAgentAutoPlay() => StartAutoPlay(AIAgentKind.Aggressive);

    public void StartAutoPlay(AIAgentKind kind, Action? onAboutToFail = null)
    {
        TernminateAIAutoPlayModule();
        ActiveAIAgent = kind switch
        {
            AIAgentKind.Simple => new MySimpleAI_Player(play, dice),
            AIAgentKind.SemiProfessional => new MySemiProfessAI_Player(play, dice),
            AIAgentKind.Professional => new MyProfessAI_Player(play, dice),
            AIAgentKind.Aggressive => new MatchAggressiveAI_Player(play, dice),
            _ => throw new ArgumentOutOfRangeException(nameof(kind)),
        };
        ActiveAIAgent.StartAutoPlayAIAgentModule(TernminateAIAutoPlayModule, onAboutToFail);
    }

    /// <summary>Leaves a tester four seconds to look, and lets the aggressive robot loose.</summary>
    public void StartAIAgentRoutine() => play.Level.Clock.After(4, StartAggressiveAIAgentAutoPlay, play.Level.Life);

    public void TernminateAIAutoPlayModule()
    {
        ActiveAIAgent.TerminateAutoPlayAIModule();
        ActiveAIAgent = new NullAI();
    }
}
