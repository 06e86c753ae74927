/*
 * Plays the pieces of a quest card's progress animation one at a time, and then the full sequence
 * of the page. Begin must set up the quest and OpenEvent must show the page before a piece runs,
 * since Card is looked up on the open page. The pieces get their values directly and add no
 * progress to the quest, which the last check confirms.
 */
namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>For designers: the animations of a quest's progress one by one, and then all together, with made-up values.</summary>
public sealed class TeamQuestAnimationsScene : TeamQuestSceneBase
{
    /// <summary>The index of the card that is animated.</summary>
    private const int Tst_TargetUI = 7;
    /// <summary>
    /// Quest numbers count from 1 and cards from 0, so card 7 shows quest 8.
    /// </summary>
    private const int QuestNumber = Tst_TargetUI + 1;
    private const int Tst_prevVal = 5;

    private Vexo_SingleTeamQuestInfoUI Card => Page.generatedTeamQuestInfoObjects[Tst_TargetUI];

    protected override void Build()
    {
        Begin(questNumber: QuestNumber, progress: Tst_prevVal);
        OpenEvent(Quest);

        Play("scroll to the card", Tst_ScrollAnimation);
        Play("fill its bar", Test_ProgressAnimation);
        Play("stamp it", Test_TaskCompleteAnimation);
        Play("let its star fly", Tst_PlayStartAnimation);
        Play("play it all", Tst_PlayProgressAnimation);
        Step("let it end", () => AdvanceTime(5));
        Expect("the team's 23 stars and the quest's progress remain", () =>
            Says("23") && Quest.GetTaskScore($"TeamQuest_{QuestNumber}") == Tst_prevVal);
    }

    private void Play(string what, Action piece)
    {
        Step(what, () => Page.Clock.After(0.5, piece, Page.Life));
        LetTimePass("watch it");
    }

    private void Tst_ScrollAnimation() => Page.PlayScrollAnimation(Card);

    private void Test_ProgressAnimation() => Card.OnPlayProgressAnimation(Tst_prevVal, Card.teamSingleQuestData.TotalTarget);

    private void Test_TaskCompleteAnimation() => Card.OnPlayTaskCompleteAnimation();

    private void Tst_PlayStartAnimation() => Page.Clock.Run(Page.OnPlayStarCollectAnimation(Card), Page.Life);

    private void Tst_PlayProgressAnimation()
    {
        // Takes the start and the amount still missing, while OnPlayProgressAnimation on the card
        // takes the start and the end. For a target of 20 that means 5 and 15 here, but 5 and 20
        // there.
        var progress = new TeamQuestProgressAnimationData(
            Quest.teamQuestData.GetQuestIDOf(Card.teamSingleQuestData), Tst_prevVal,
            Card.teamSingleQuestData.TotalTarget - Tst_prevVal, isTaskCompleted: true);
        Page.Clock.Run(Page.OnPlayProgressAnimation(Card, progress), Page.Life);
    }
}
