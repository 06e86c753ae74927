using System.Globalization;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A portrait over a box of words. One press finishes the typing, the next brings the next line.</summary>
public sealed class DialogueUI : Popup
{
    private const double TypewriterSpeed = 0.02;
    private const float PortraitSide = 720;
    private const float BoxY = 1632;

    /// <summary>Where a portrait's lower edge stands: behind the box.</summary>
    private const float PortraitFoot = 1478;

    public bool IsTyping => typing is { IsRunning: true };
    public Button ContinueButton { get; }
    public Button SkipButton { get; }

    private readonly DialogueManager dialogue;
    private readonly Node box;
    private readonly Sprite paper;
    private readonly Label name;
    private readonly Label text;
    private readonly Node stalls;
    private Sprite? speaker;
    private DialogueDataEntry? last;
    private Motion? typing;
    private Motion? darkening;
    private bool isOver;

    public DialogueUI(Ui ui, DialogueManager dialogue) : base(ui)
    {
        (this.dialogue, Name, IsSilent, Animation) = (dialogue, "Dialogue", true, SelectPopupAnimation.None);
        (Dark.Colour, Dark.Opacity) = (Colour.Of("#12041a"), 0);
        Body.Add(new TouchAreaDetector { Name = "Next line", Size = Size, Pivot = default }).Pressed += OnContinueButtonClick;

        // A speaker rises from behind the box, and is not seen below it.
        stalls = Body.Add(new Node { Size = new(Width, BoxY), Pivot = default, Clips = true });
        box = Body.Add(new Node { Place = new(540, BoxY), Scale = 0 });
        paper = box.Add(ui.Picture("story/DialogueBox"));
        var plate = box.Add(new Panel(ui.Art["story/NamePlate"]) { Place = new(-270, -196), Width = 360 });
        name = plate.Add(ui.Heading("", TypeSize.Body, Theme.Teal));
        (name.Place, name.Room, name.Wraps) = (new(180, 46), new(270, 0), false);
        text = box.Add(new Label(Stage.Lettering, "", 48) { Colour = Ink.Cocoa, Align = Align.Left, Room = new(830, 232), Y = -4 });
        ContinueButton = box.Add(new Button(ui.Art["ui/ButtonRoundGreen"])
        { Name = "Continue", Size = new(128), Place = new(390, 160), IsMain = true });
        ContinueButton.Content.Add(ui.Picture("ui/Arrow", 84));
        ContinueButton.Pressed += OnContinueButtonClick;
        SkipButton = Add(ui.SmallButton(Texts["Button/Skip"], () => dialogue.EndDialogue(), Tint.Blue, 270));
        SkipButton.Place = new(910, 94);

        dialogue.OnDialogueEntryStart.Listen(DisplayEntry, Life);
        dialogue.OnDialogueCompleted.Listen(Close, Life);
        Closed += () => isOver = true;
        Life.AtEnd(() =>
        {
            if (!isOver) dialogue.EndDialogue(isDropped: true);
        });
    }

    protected override void ComeIn() => box.Grow(1, 0.3, AutoEase.BackOut);

    protected override double GoOut()
    {
        typing?.Stop();
        darkening?.Stop();
        box.Shrink(0, 0.2, AutoEase.BackIn);
        speaker?.FadeOut(0.15).MoveBy(0, 120, 0.2, AutoEase.QuadIn);
        return 0.2;
    }

    protected override void Back() => dialogue.EndDialogue();

    private void OnContinueButtonClick()
    {
        if (IsTyping) typing!.Finish();
        else dialogue.ContinueDialogue();
    }

    private void DisplayEntry(DialogueDataEntry line)
    {
        if (!IsOpen) return;
        name.Words = Texts.NameOf(line.CharacterName);
        paper.Picture = Ui.Art[line.StoryBoxType == StoryBoxType.Normal ? "story/DialogueBoxLetter" : "story/DialogueBox"];
        darkening = Dark.FadeTo(line.IsBlackBG ? 1 : 0.5f, 0.3);
        SetCharacterImage(line);
        DisplayDialogueText(line);
        last = line;
    }

    private void SetCharacterImage(DialogueDataEntry line)
    {
        var picture = $"characters/{line.CharacterExpression}";
        if (speaker is not null && Ui.Art.Has(picture)
            && (last?.CharacterName, last?.CharacterPosition) == (line.CharacterName, line.CharacterPosition))
        {
            (speaker.Picture, speaker.Stretch) = (Ui.Art[picture], new(1.05f, 0.93f));
            speaker.Grow(1, 0.3, AutoEase.BackOut);
            return;
        }

        if (speaker is { } gone) gone.Begin().MoveBy(0, 200, 0.18, AutoEase.QuadIn).FadeOut(0.15).Then(gone.Remove);
        speaker = null;
        if (!Ui.Art.Has(picture))
        {
            Stage.Log.Warn($"Character sprite not found: {picture}");
            return;
        }

        var x = 540 + 190 * ((int)line.CharacterPosition - 1);
        // The writer of a letter is a framed picture, which is seen whole.
        var foot = PortraitFoot - (line.StoryBoxType == StoryBoxType.Normal ? 80 : 0);
        speaker = stalls.Add(Ui.Picture(picture, PortraitSide));
        (speaker.Pivot, speaker.Place, speaker.Opacity) = (new(0.5f, 1), new(x, PortraitFoot + 420), 0);
        var isSad = line.CharacterExpression.EndsWith("Sad", StringComparison.Ordinal);
        var motion = speaker.MoveTo(x, foot, isSad ? 0.7 : 0.38, isSad ? AutoEase.CubeOut : AutoEase.BackOut).FadeIn(0.15).Then();
        if (line.CharacterExpression.EndsWith("Surprised", StringComparison.Ordinal)) motion.JumpTo(x, foot, 30, 0.25);
        if (line.StoryBoxType == StoryBoxType.Normal)
            speaker.TurnTo(1.5f, 1.6, AutoEase.SineInOut).Then().TurnTo(-1.5f, 1.6, AutoEase.SineInOut).Loop();
        else
            speaker.Begin().Wait(0.7).StretchTo(1.006f, 1.016f, 1.3, AutoEase.SineInOut).Then().Grow(1, 1.3, AutoEase.SineInOut).Loop();
    }

    // The rest of the line stands there unseen, so that no word jumps to the next row while it is typed.
    private void DisplayDialogueText(DialogueDataEntry line)
    {
        typing?.Stop();
        var (words, shown) = (Texts.Spoken(line), -1);
        var letters = StringInfo.ParseCombiningCharacters(words);
        typing = text.Begin()
            .Change(line.StoryPlay == StoryPlay.TypeWriter ? (letters.Length + 1) * TypewriterSpeed : 0, Type, AutoEase.Linear);
        typing.Then(() => ContinueButton.Content.Children[0].MoveTo(10, 0, 0.14).Then().MoveTo(0, 0, 0.3, AutoEase.BackOut));
        if (IsTyping) Clock.Run(Tick(typing), Life);

        void Type(double share)
        {
            var count = (int)(share * letters.Length);
            if (count == shown) return;
            shown = count;
            string all = words;
            text.Words = count >= letters.Length
                ? words : Words.Join(Words.Plain(all[..letters[count]]), Words.Plain(all[letters[count]..]).In(Colour.None));
        }

        IEnumerable<Wait> Tick(Motion mine)
        {
            while (mine.IsRunning)
            {
                Stage.Sound("Typing");
                yield return Wait.Seconds(0.11);
            }
        }
    }
}
