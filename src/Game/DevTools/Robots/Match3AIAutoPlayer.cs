using Dornapel.Game.Play;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>Lets robots play a level, one at a time.</summary>
/// <param name="dice">The robots' own dice, so that their choices don't change what falls on the board.</param>
public sealed class Match3AIAutoPlayer(MyCandyLevelMaster play, Dice dice)
{
    public IAutoPlayAI_Player ActiveAIAgent { get; private set; } = new NullAI();

    public bool IsAnyAgentActive => ActiveAIAgent.IsRunning;

    private MySimpleAI_Player BigginerAIAgent => field ??= new(play, dice);

    private MySemiProfessAI_Player SemiProfessionalAIAgent => field ??= new(play, dice);

    /// <summary>Despite its name, a semi-professional robot. Only <see cref="StartAutoPlay"/> starts the professional one.</summary>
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

    /// <summary>Starts the aggressive robot after four seconds, in which a tester can look at the board.</summary>
    public void StartAIAgentRoutine() => play.Level.Clock.After(seconds: 4, StartAggressiveAIAgentAutoPlay, play.Level.Life);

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
