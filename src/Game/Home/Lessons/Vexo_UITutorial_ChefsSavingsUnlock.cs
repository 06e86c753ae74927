/*
 * Walks the player from the savings button at home to the panel's info button, as steps that the
 * controller runs in turn.
 */
using Dornapel.Game.Economy;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Explains the savings on level 49: where they are, how they fill, and where to read more.</summary>
public sealed class Vexo_UITutorial_ChefsSavingsUnlock(GameRoot game, UITutorialsStatus status, PiggyBank bank) : IUITutorialBase
{
    /// <summary>
    /// The level must match exactly: a player who reaches level 50 without this lesson no longer
    /// gets it.
    /// </summary>
    public bool CanPlayTutorial() => game.MyDB.CurrentLevel == 49 && !status.Has(UITutorialsStatus.isShowedPiggyBankUnlockHint);

    public IEnumerable<Wait> StartTutorialStep(UITutorialController teacher)
    {
        yield return teacher.ListenOnButton(teacher.AtHome(SavingsFeature.ButtonName), "Lesson/Savings");
        yield return teacher.Pause(1);
        // Ending early still counts as seen, because the controller calls TuronOffNew once the
        // steps run out.
        if (teacher.Front<Vexo_ChefsSavingsController>() is not { } panel) yield break;
        yield return teacher.OpenHintDialog("Lesson/SavingsFill", panel.piggyBankFillImage, (Name: "0", Value: bank.GetMaxLimit()));
        yield return teacher.Pause(0.3);
        yield return teacher.ListenOnButton(panel.InfoButton, "Lesson/SavingsInfo");
    }

    public void TuronOffNew() => status.Set(UITutorialsStatus.isShowedPiggyBankUnlockHint);
}
