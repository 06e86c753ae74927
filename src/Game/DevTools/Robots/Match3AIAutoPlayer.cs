using Dornapel.Game.Play;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>Hands a play to robots, one at a time.</summary>
/// <param name="dice">The robots' own: what they think about changes nothing on the board.</param>
public sealed class Match3AIAutoPlayer(MyCandyLevelMaster play, Dice dice)
{
    public IAutoPlayAI_Player ActiveAIAgent { get; private set; } = new NullAI();

    public bool IsAnyAgentActive => ActiveAIAgent.IsRunning;

    private MySimpleAI_Player BigginerAIAgent => field ??= new(play, dice);

    private MySemiProfessAI_Player SemiProfessionalAIAgent => field ??= new(play, dice);

    /// <summary>The testers' third robot is a second one of the middle kind. The one that weighs every move measures levels.</summary>
    private MySemiProfessAI_Player ProfessionalAIAgent => field ??= new(play, dice);

    private MatchAggressiveAI_Player AggressiveAIAgent => field ??= new(play, dice);

    public void StartSimpleAIAgentAutoPlay() => Start(BigginerAIAgent);

    public void StartSemiProAutoPlayModule() => Start(SemiProfessionalAIAgent);

    public void StartProfessionalAutoPlayModule() => Start(ProfessionalAIAgent);

    public void StartAggressiveAIAgentAutoPlay() => Start(AggressiveAIAgent);

    public void StartAutoPlay(AIAgentKind kind, Action? onAboutToFail = null) => Start(kind switch
    {
        AIAgentKind.Simple => BigginerAIAgent,
        AIAgentKind.SemiProfessional => SemiProfessionalAIAgent,
        AIAgentKind.Professional => new MyProfessAI_Player(play, dice),
        AIAgentKind.Aggressive => AggressiveAIAgent,
        _ => throw new ArgumentOutOfRangeException(nameof(kind)),
    }, onAboutToFail);

    /// <summary>Leaves a tester four seconds to look, and lets the aggressive robot loose.</summary>
    public void StartAIAgentRoutine() => play.Level.Clock.After(4, StartAggressiveAIAgentAutoPlay, play.Level.Life);

    public void TernminateAIAutoPlayModule()
    {
        ActiveAIAgent.TerminateAutoPlayAIModule();
        ActiveAIAgent = new NullAI();
    }

    private void Start(IAutoPlayAI_Player agent, Action? onAboutToFail = null)
    {
        TernminateAIAutoPlayModule();
        ActiveAIAgent = agent;
        agent.StartAutoPlayAIAgentModule(TernminateAIAutoPlayModule, onAboutToFail);
    }
}
