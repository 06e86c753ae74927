using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A task as a row of a list, with its price. It takes no stars: whoever lists it does what is to be done.</summary>
public sealed class BuildAreaTask : Row
{
    public Button ButtonDoIt { get; }

    private readonly Ui ui;
    private readonly Sprite checkMark;
    private readonly int reqBuild;
    private bool pendingAnimation;

    private int Stars => ui.Game.MyDB.GetRewardData(RewardTypes.Star);

    /// <param name="doIt">Runs when the player has enough stars; the row then removes itself.</param>
    public BuildAreaTask(Ui ui, AreaContent content, TaskData task, Action doIt) : base(Gap.Medium)
    {
        this.ui = ui;
        reqBuild = task.StarCost;
        Ground = ui.Art["ui/CardCream"];
        Padding = Gap.Medium;
        Width = 940;
        var taskImage = new Node { Size = new(130) };
        taskImage.Add(new Thumb(ui.Art, content, task, 0, 130, 24));
        ButtonDoIt = ui.SmallButton(ui.Texts["Rooms/DoIt"], ClickOnDoitButton, Tint.Green);
        (checkMark = ui.Picture("ui/Checkmark", 100)).IsVisible = false;
        var taskTitle = ui.Text(ui.Texts.NameOf(task), align: Align.Left);
        taskTitle.FillsWidth = true;
        Put(taskImage, taskTitle, ui.Picture("rewards/Star", 64), ui.Text($"{reqBuild}"), ButtonDoIt, checkMark);

        void ClickOnDoitButton()
        {
            if (Stars < GetReqStarsToUnlock()) return;
            Remove();
            doIt();
        }
    }

    /// <summary>One that is being ticked off always costs more than the player has.</summary>
    public int GetReqStarsToUnlock() => pendingAnimation ? Stars + 1 : reqBuild;

    /// <summary>For a task that has been done since the list was last seen.</summary>
    public void DoCheckMarkAnimation()
    {
        pendingAnimation = true;
        ButtonDoIt.IsVisible = false;
        checkMark.Scale = 3;
        checkMark.Begin().Wait(0.5).Then(() => checkMark.IsVisible = true).Shrink(1, 0.1).Wait(0.2).Then(() => Shrink(0, 0.3).Then(Remove));
    }
}
