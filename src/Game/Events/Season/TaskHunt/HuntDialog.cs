/*
 * Lays out the fixed parts of the map in its constructor, and leaves the parts that depend on a
 * step to Show. A derived class calls Show from its own constructor, because the help button needs
 * the step stored there, and again whenever step or progress changes. What the main button does is
 * up to ContinueButtonClicked.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>The hunt's map: a trail from the target to the reward, with a progress bar below.</summary>
public abstract class HuntDialog : Dialog
{
    internal const string GiftSprite = "rewards/GiftBox";

    public TextButton ContinueButton { get; }

    protected Label m_descriptionText { get; }

    protected Label RewardCaption { get; }

    private readonly Sprite mainImage;
    private readonly EventTargetProgressBar m_fillerImage;
    /// <summary>
    /// Holds just the target and the reward, so Show can clear them without touching the trail. As
    /// a child of the trail it is stretched along with it.
    /// </summary>
    private readonly Node pieces;
    private LadderStep? shownStep;

    protected HuntDialog(Ui ui, Vexo_MyEventsInitializer shown) : base(ui, shown.Title, Theme.Green, width: 940)
    {
        SetFigure("season/TopTaskHunt");
        AddHelp(ShowHintPopup);
        mainImage = ui.Picture("season/HuntTrail", 820);
        m_fillerImage = new(ui, 740);
        pieces = mainImage.Add(new Node { Clock = Clock });
        m_descriptionText = ui.Text("", TypeSize.Large);
        RewardCaption = ui.Caption("", TypeSize.Small + 4);
        ContinueButton = ui.MainButton(Texts["Button/Continue"], ContinueButtonClicked, 540);
        Content.Put(
            new CountdownChip(ui, () => shown.Rules.EndsAt, ChipLook.Dark) { Form = shown.Face.TimerForm },
            mainImage, new Column(Gap.None, m_descriptionText, RewardCaption), m_fillerImage, ContinueButton);

        void ShowHintPopup() => ui.Open(new GrannyMissionHintPopup(ui, shown, shownStep!));
    }

    protected abstract void ContinueButtonClicked();

    protected override void InAnimation()
    {
        base.InAnimation();
        // The map unrolls, while the other parts pop in.
        mainImage.Stretch = new(0.05f, 1);
        // The width grows from 5% to full in 0.45 seconds after a short wait, while the height
        // stays at 1.
        mainImage.Begin().Wait(0.15).ScaleTo(1, 1, 0.45, AutoEase.BackOut);
    }

    /// <param name="TargetDescription">The text that a press on the target shows.</param>
    protected void Show(LadderStep step, int progress, Words TargetDescription)
    {
        shownStep = step;
        // The list is copied first, since removing a node changes the children being walked
        // through.
        foreach (var old in pieces.Children.ToList()) old.Remove();

        var m_targetImage = pieces.Add(new SpriteButton(Ui.Art[step.Picture]) { Name = "Target", Size = new(180), Place = new(166, 168) });
        var m_rewardImage = pieces.Add(new BareButton(Ui.Art) { Name = "Rewards", Size = new(200), Place = new(654, 166) });
        // A single reward is shown as itself, while none or several become a gift box. A press
        // lists the contents in either case.
        Node picture = step.Reward is [var only] ? new RewardCell(Ui, only, 200).Heaped() : Ui.Picture(GiftSprite, 200);
        m_rewardImage.Content.Add(picture);
        m_rewardImage.Pressed += ShowRewardsInfos;
        m_targetImage.Pressed += () => Ui.Bubble.ShowMessageAt(TargetDescription, m_targetImage);

        // The two moves cancel out, so the endless loop doesn't let the target drift.
        m_targetImage.Begin().MoveBy(0, -10, 0.8, AutoEase.SineInOut).Then().MoveBy(0, 10, 0.8, AutoEase.SineInOut).Loop();
        // The reward hops on the spot once it can be claimed, as with 42 points for a goal of 30.
        // The jump ends where it began.
        if (progress >= step.Goal) m_rewardImage.Begin().Wait(0.7).JumpTo(m_rewardImage.X, m_rewardImage.Y, 44, 0.4).Loop();

        m_fillerImage.UpdateFillBar(new EventStateData(step.Picture, progress, step.Goal));

        void ShowRewardsInfos() => Ui.Rewards.OnShowPopUpInformation(step.Reward, m_rewardImage);
    }
}
