using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A task as a row of a list. The row shows the price, but its owner has to take the stars and carry out the task.</summary>
public sealed class BuildAreaTask : Row
{
    public Button ButtonDoIt { get; }

    private readonly Ui ui;
    private readonly Sprite checkMark;

    /// <summary>The price in stars.</summary>
    private readonly int reqBuild;
    private bool pendingAnimation;

    private int Stars => ui.Game.MyDB.GetRewardData(RewardTypes.Star);

    /// <param name="doIt">Called when the player presses the button and has enough stars. The row is removed first.</param>
    public BuildAreaTask(Ui ui, AreaContent content, TaskData task, Action doIt) : base(Gap.Medium)
    {
        this.ui = ui;
        reqBuild = task.StarCost;
        Ground = ui.Art["ui/CardCream"];
        Padding = Gap.Medium;
        Width = 940;
        var taskImage = new Node { Size = new(130) };
        taskImage.Add(new Thumb(ui.Art, content, task, choice: 0, side: 130, corner: 24));
        ButtonDoIt = ui.SmallButton(ui.Texts["Rooms/DoIt"], ClickOnDoitButton, Tint.Green);
        checkMark = ui.Picture("ui/Checkmark", 100);
        checkMark.IsVisible = false;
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

    /// <summary>
    /// While the row is being ticked off, returns more stars than the player has, so that the task can't be bought again.
    /// </summary>
    public int GetReqStarsToUnlock() => pendingAnimation ? Stars + 1 : reqBuild;

    /// <summary>Ticks off a task that was done since the player last saw the list.</summary>
    public void DoCheckMarkAnimation()
    {
        pendingAnimation = true;
        ButtonDoIt.IsVisible = false;
        checkMark.Scale = 3;
        checkMark.Begin().Wait(0.5).Then(() => checkMark.IsVisible = true)
            .Shrink(1, 0.1).Wait(0.2).Then(RemoveRow);

        void RemoveRow() => Shrink(0, 0.3).Then(Remove);
    }
}
