using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>The panel with all badges that a team can have. The empty shield isn't one of them.</summary>
public sealed class TeamBadgePopup : Dialog
{
    /// <summary>The chosen badge, or 0 if there is none.</summary>
    public int SelectedIndex { get; private set; }

    private readonly List<Button> BadgeList = [];
    private readonly TextButton SelectBtn;
    private Action<int>? onConfirmed;

    public TeamBadgePopup(Community community) : base(community.Ui, community.Ui.Texts["Team/Badge"], Theme.Teal, width: 960)
    {
        var lists = community.Social.teamModuleScriptable;
        // Icon 0 is the empty shield.
        foreach (var index in Enumerable.Range(1, lists.TeamIcons - 1))
        {
            var badge = new Button(Ui.Art["ui/Slot"]) { Name = $"Badge {index}", Size = new(180), Corner = 36 };
            badge.Content.Add(Ui.Picture(lists.TeamIcon(index), 140));
            badge.Pressed += () => SelectClick(index);
            BadgeList.Add(badge);
        }
        SelectBtn = Ui.MainButton(Texts["Team/Choose"], ChangeClick);
        Content.Height = 1570;
        Content.Put(Ui.Well(Theme.Teal, Ui.Scroll(new Row(Gap.Small - 4, BadgeList) { MaxPerLine = 4 })), SelectBtn);
    }

    /// <param name="choose">Called with the badge when the player confirms it.</param>
    public void SetData(int index, Action<int> choose)
    {
        onConfirmed = choose;
        SelectClick(index);
    }

    public void SelectClick(int index)
    {
        SelectBtn.IsEnabled = index >= 1 && index <= BadgeList.Count;
        SelectedIndex = SelectBtn.IsEnabled ? index : 0;
        foreach (var (i, badge) in BadgeList.Index()) badge.Face = Ui.Art[i + 1 == index ? "ui/SlotChosen" : "ui/Slot"];
        if (SelectBtn.IsEnabled) BadgeList[index - 1].Content.DoClickAnimation();
    }

    private void ChangeClick()
    {
        onConfirmed?.Invoke(SelectedIndex);
        Close();
    }
}
