using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A task as a row of a list, with its price. It takes no stars: whoever lists it does what is to be done.</summary>
public sealed class BuildAreaTask : Row
{
    public Button ButtonDoIt { get; }

    private readonly Sprite checkMark;

    /// <param name="doIt">Runs when the player has enough stars; the row then removes itself.</param>
    public BuildAreaTask(Ui ui, AreaContent content, TaskData task, Action doIt) : base(Gap.Medium)
    {
        (Ground, Padding, Width) = (ui.Art["ui/CardCream"], Gap.Medium, 940);
        var picture = new Node { Size = new(130) };
        picture.Add(new Thumb(ui.Art, content, task, 0, 130, 24));
        ButtonDoIt = ui.SmallButton(ui.Texts["Rooms/DoIt"], () =>
        {
            if (ui.Game.MyDB.GetRewardData(RewardTypes.Star) < task.StarCost) return;
            Remove();
            doIt();
        }, Tint.Green);
        (checkMark = ui.Picture("ui/Checkmark", 100)).IsVisible = false;
        var title = ui.Text(ui.Texts.NameOf(task), align: Align.Left);
        title.FillsWidth = true;
        Put(picture, title, ui.Picture("rewards/Star", 64), ui.Text($"{task.StarCost}"), ButtonDoIt, checkMark);
    }

    /// <summary>For a task that has been done since the list was last seen.</summary>
    public void DoCheckMarkAnimation()
    {
        (ButtonDoIt.IsVisible, checkMark.Scale) = (false, 3);
        checkMark.Begin().Wait(0.5).Then(() => checkMark.IsVisible = true).Shrink(1, 0.1).Wait(0.2).Then(() => Shrink(0, 0.3).Then(Remove));
    }
}
