using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>The hunt's map, whose trail leads from what is to be collected to the reward, with a bar under it.</summary>
public abstract class HuntDialog : Dialog
{
    public TextButton ContinueButton { get; }

    protected Label Task { get; }

    protected Label Promise { get; }

    private readonly Sprite map;
    private readonly EventTargetProgressBar bar;
    private readonly Node pieces;

    protected HuntDialog(Ui ui, Vexo_MyEventsInitializer shown) : base(ui, shown.Title, Theme.Green, width: 940)
    {
        SetFigure("season/TopTaskHunt");
        AddHelp(() => shown.OpenHelp());
        (map, bar) = (ui.Picture("season/HuntTrail", 820), new(ui, 740));
        pieces = map.Add(new Node { Clock = Clock });
        (Task, Promise) = (ui.Text("", TypeSize.Large), ui.Caption("", TypeSize.Small + 4));
        ContinueButton = ui.MainButton(Texts["Button/Continue"], ContinueButtonClicked, 540);
        Content.Put(new CountdownChip(ui, () => shown.Rules.EndsAt, ChipLook.Dark), map, new Column(0, Task, Promise), bar, ContinueButton);
    }

    protected abstract void ContinueButtonClicked();

    protected override void ComeIn()
    {
        base.ComeIn();
        map.Stretch = new(0.05f, 1);
        map.Begin().Wait(0.15).StretchTo(1, 1, 0.45, AutoEase.BackOut);
    }

    /// <param name="description">What a press on the thing to collect says.</param>
    protected void Show(LadderStep step, int progress, Words description)
    {
        foreach (var old in pieces.Children.ToList()) old.Remove();
        var item = pieces.Add(new SpriteButton(Ui.Art[step.Picture]) { Name = "Target", Size = new(180) });
        var reward = pieces.Add(Ui.Prize(step.Reward, 200));
        item.Pressed += () => Ui.Bubble.ShowMessageAt(description, item);
        (item.Place, reward.Place) = (new(166, 168), new(654, 166));
        if (reward is Button { Content.Children: [Sprite packed] }) packed.Picture = Ui.Art["rewards/GiftBox"];
        item.Begin().MoveBy(0, -10, 0.8, AutoEase.SineInOut).Then().MoveBy(0, 10, 0.8, AutoEase.SineInOut).Loop();
        if (progress >= step.Goal) reward.Begin().Wait(0.7).JumpTo(reward.X, reward.Y, 44, 0.4).Loop();
        bar.UpdateFillBar(new EventStateData(step.Picture, progress, step.Goal));
    }
}
