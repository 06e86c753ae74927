/*
 * Shows the dialogue that a DialogueManager runs and passes the player's presses back to it. The
 * manager chooses the lines: OnDialogueEntryStart leads to DisplayEntry, which updates the name,
 * box, background, portrait and text, and OnDialogueCompleted closes the popup. Skipping also goes
 * through the manager, so that the dialogue's callback runs. The popup must be created and open
 * before the dialogue starts, because it ignores lines that arrive earlier.
 */
using System.Globalization;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A portrait over a text box. The first press finishes the typing of a line, and the next one continues.</summary>
public sealed class DialogueUI : Popup
{
    /// <summary>The box of a letter is called Normal, and the usual one Default.</summary>
    private const StoryBoxType Letter = StoryBoxType.Normal;

    private const double SecondsPerTypedLetter = 0.02;
    private const double FadeOutDuration = 0.2;
    private const float PortraitSide = 720;
    private const float BoxY = 1632;

    /// <summary>The position of a portrait's lower edge, which the box hides.</summary>
    private const float PortraitFoot = 1478;

    public bool IsTyping => typing is { IsRunning: true };
    public Button ContinueButton { get; }
    public Button SkipButton { get; }

    private readonly DialogueManager dialogue;
    /// <summary>
    /// Holds the box, the name plate, the text and the continue button, so that OutEffectAnim can
    /// shrink them together.
    /// </summary>
    private readonly Node dialoguePanel;
    private readonly Sprite dialogueBoxImage;
    private readonly Label characterNameText;
    private readonly Label dialogueText;
    private readonly Node portraitArea;
    /// <summary>
    /// Null before the first portrait, and after a line whose picture is missing.
    /// </summary>
    private Sprite? characterImage;
    private DialogueDataEntry? previousLine;
    private Motion? typing;
    /// <summary>
    /// Kept so that OutEffectAnim can stop a darkening that is still running when the popup closes.
    /// </summary>
    private Motion? darkening;
    private bool isOver;

    public DialogueUI(Ui ui, DialogueManager dialogue) : base(ui)
    {
        this.dialogue = dialogue;
        Name = "Dialogue";
        PlayPopUpSound = false;
        PopupAnim = SelectPopupAnimation.None;
        BlackBG.Colour = Colour.Of("#12041a");
        BlackBG.Opacity = 0;
        Body.Add(new TouchAreaDetector { Name = "Next line", Size = Size, Pivot = TopLeft, Sound = "ButtonTap" })
            .Pressed += OnContinueButtonClick;

        // Portraits rise from behind the box, and must not be visible below it.
        portraitArea = Body.Add(new Node { Size = new(Width, BoxY), Pivot = TopLeft, HidesOverflow = true });
        dialoguePanel = Body.Add(new Node { Place = new(540, BoxY) });
        dialogueBoxImage = dialoguePanel.Add(ui.Picture("story/DialogueBox"));
        var plate = dialoguePanel.Add(new Panel(ui.Art["story/NamePlate"]) { Place = new(-270, -196), Width = 360 });
        characterNameText = plate.Add(ui.Heading("", TypeSize.Body, Theme.Teal));
        characterNameText.Place = new(180, 46);
        characterNameText.SingleLineWidth = 270;
        dialogueText = dialoguePanel.Add(
            new Label(Stage.Lettering, "", 48) { Colour = Ink.Cocoa, Align = Align.Left, Room = new(830, 232), Y = -4 });
        ContinueButton = dialoguePanel.Add(new Button(ui.Art["ui/ButtonRoundGreen"])
        { Name = "Continue", Size = new(128), Place = new(390, 160), IsMain = true });
        ContinueButton.Content.Add(ui.Picture("ui/Arrow", 84));
        ContinueButton.Pressed += OnContinueButtonClick;
        SkipButton = Add(ui.SmallButton(Texts["Button/Skip"], OnSkipButtonClick, Tint.Blue, 270));
        SkipButton.Place = new(910, 94);

        dialogue.OnDialogueEntryStart.Listen(DisplayEntry, Life);
        dialogue.OnDialogueCompleted.Listen(Close, Life);
        Closed += () => isOver = true;
        // If the screen goes away before the popup has closed, the dialogue is dropped without its
        // callback. After a normal close the manager may already be running another dialogue,
        // which must not be ended here; isOver prevents that.
        Life.AtEnd(() =>
        {
            if (!isOver) dialogue.EndDialogue(isDropped: true);
        });
    }

    /// <summary>
    /// The returned time covers the longest motion here: the portrait's fade of 0.15 seconds ends
    /// before the 0.2 of the others.
    /// </summary>
    protected override double OutEffectAnim()
    {
        StopTypewriter();
        darkening?.Stop();
        dialoguePanel.Shrink(0, FadeOutDuration, AutoEase.BackIn);
        characterImage?.FadeOut(0.15).MoveBy(0, 120, FadeOutDuration, AutoEase.QuadIn);
        return FadeOutDuration;
    }

    /// <summary>
    /// Closing counts as skipping. The manager ends the dialogue, and its OnDialogueCompleted then
    /// closes the popup.
    /// </summary>
    protected override void OnTryClose() => OnSkipButtonClick();

    private void OnSkipButtonClick() => dialogue.EndDialogue();

    /// <summary>
    /// Handles the green button as well as a press on the touch area behind it. After the last
    /// line, ContinueDialogue ends the dialogue, which closes the popup.
    /// </summary>
    private void OnContinueButtonClick()
    {
        if (IsTyping) typing!.Finish();
        else dialogue.ContinueDialogue();
    }

    private void DisplayEntry(DialogueDataEntry line)
    {
        if (!IsOpen) return;
        SetCharacterName(line.CharacterName);
        SetDialogueBoxType(line.StoryBoxType);
        SetBackgroundColor(line.IsBlackBG);
        SetCharacterImage(line);
        DisplayDialogueText(line);
        // Set last, because the methods above compare the new line with the one before it.
        previousLine = line;
    }

    private void SetCharacterName(string name) => characterNameText.Words = Texts.NameOf(name);

    private void SetDialogueBoxType(StoryBoxType type) =>
        dialogueBoxImage.Picture = Ui.Art[type == Letter ? "story/DialogueBoxLetter" : "story/DialogueBox"];

    // If a dialogue begins in the dark, the room must not be visible first.
    private void SetBackgroundColor(bool isBlack)
    {
        var beginsInTheDark = isBlack && previousLine is null;
        // Unless the line is set in the dark, the room stays visible at half strength.
        darkening = BlackBG.FadeTo(isBlack ? 1 : 0.5f, seconds: beginsInTheDark ? 0 : 0.3);
    }

    /// <summary>
    /// A speaker who stays in the same position only changes expression, with a short squash.
    /// Otherwise the old portrait sinks away while a new one rises. If the picture is missing, the
    /// old portrait still leaves, and the line is shown without one.
    /// </summary>
    private void SetCharacterImage(DialogueDataEntry line)
    {
        var picture = $"characters/{line.CharacterExpression}";
        var isSameSpeaker =
            previousLine?.CharacterName == line.CharacterName && previousLine?.CharacterPosition == line.CharacterPosition;
        if (isSameSpeaker && characterImage is not null && Ui.Art.Has(picture))
        {
            characterImage.Picture = Ui.Art[picture];
            characterImage.Stretch = new(1.05f, 0.93f);
            characterImage.Grow(1, 0.3, AutoEase.BackOut);
            return;
        }

        if (characterImage is { } oldImage) oldImage.Begin().MoveBy(0, 200, 0.18, AutoEase.QuadIn).FadeOut(0.15).Then(oldImage.Remove);
        // Cleared before the early return below, so that the same speaker's next line doesn't
        // reuse a portrait that is already leaving.
        characterImage = null;
        if (!Ui.Art.Has(picture))
        {
            Stage.Log.Warn($"Character sprite not found: {picture}");
            return;
        }

        // Left gives 350, Center 540 and Right 730.
        var x = 540 + 190 * (line.CharacterPosition - CharacterPosition.Center);
        // The writer of a letter is a framed picture, which stands higher so that the box doesn't hide its frame.
        var foot = PortraitFoot - (line.StoryBoxType == Letter ? 80 : 0);
        characterImage = portraitArea.Add(Ui.Picture(picture, PortraitSide));
        characterImage.Pivot = new(0.5f, 1);
        // The pivot is the middle of the lower edge, so Place sets the foot. It starts at 1898 and
        // rises to 1478, or to 1398 for a letter; portraitArea cuts off what is below BoxY.
        characterImage.Place = new(x, PortraitFoot + 420);
        characterImage.Opacity = 0;

        // The ending of the expression's name chooses the motion: "BakerSad" rises slowly without
        // overshooting, others rise fast and spring back, and "BakerSurprised" also jumps after
        // the rise.
        var isSad = line.CharacterExpression.EndsWith("Sad", StringComparison.Ordinal);
        var rise = isSad ? characterImage.MoveTo(x, foot, 0.7, AutoEase.CubeOut) : characterImage.MoveTo(x, foot, 0.38, AutoEase.BackOut);
        var motion = rise.FadeIn(0.15).Then();
        if (line.CharacterExpression.EndsWith("Surprised", StringComparison.Ordinal)) motion.JumpTo(x, foot, 30, 0.25);
        // A letter sways between 1.5 and -1.5 degrees, while a speaker seems to breathe. The wait
        // of 0.7 seconds is as long as the slowest rise, so the breathing doesn't begin during it.
        if (line.StoryBoxType == Letter)
            characterImage.RotateTo(1.5f, 1.6, AutoEase.SineInOut).Then().RotateTo(-1.5f, 1.6, AutoEase.SineInOut).Loop();
        else
            characterImage.Begin().Wait(0.7).ScaleTo(1.006f, 1.016f, 1.3, AutoEase.SineInOut).Then()
                .Grow(1, 1.3, AutoEase.SineInOut).Loop();
    }

    // While a line is typed, its remaining letters are already there but invisible, so that no word jumps to the next row.
    private void DisplayDialogueText(DialogueDataEntry line)
    {
        // The manager goes straight on from a Skip line, so the previous line may still be typing
        // and would write its words over the new ones.
        StopTypewriter();
        var fullDialogueText = Texts.Spoken(line);
        var plainText = fullDialogueText.ToString();
        // Starts at -1 so that the first call, with a count of 0, isn't taken for a repeat and
        // replaces the previous line's words.
        var shown = -1;
        // Holds the index at which each visible letter starts, so that an accent or a surrogate
        // pair is never cut off. An "e" with a combining accent, followed by "a", gives 0 and 2.
        var letterStarts = StringInfo.ParseCombiningCharacters(plainText);
        // A typed line of 49 letters takes 50 * 0.02 = 1 second. Other lines get 0 seconds, so
        // there is no typing to wait for.
        var seconds = line.StoryPlay == StoryPlay.TypeWriter ? (letterStarts.Length + 1) * SecondsPerTypedLetter : 0;
        typing = dialogueText.Begin().Change(seconds, TypewriterEffect, AutoEase.Linear);
        var arrow = ContinueButton.Content.Children[0];
        typing.Then(() => arrow.MoveTo(10, 0, 0.14).Then().MoveTo(0, 0, 0.3, AutoEase.BackOut));
        if (IsTyping) Clock.Run(PlayTypingSound(typing), Life);

        void TypewriterEffect(double share)
        {
            // Halfway through 49 letters, the count is 24. Several calls can give the same count,
            // and the label is only changed when a letter is added.
            var count = (int)(share * letterStarts.Length);
            if (count == shown) return;
            shown = count;
            if (count >= letterStarts.Length)
            {
                // The steps before this use plain text, so any styling in the line appears only
                // with its last letter.
                dialogueText.Words = fullDialogueText;
                return;
            }
            var typed = Words.Plain(plainText[..letterStarts[count]]);
            var invisible = Words.Plain(plainText[letterStarts[count]..]).In(Colour.None);
            dialogueText.Words = Words.Join(typed, invisible);
        }

        // Watches the motion it was given, not the typing field, which the next line replaces.
        // Otherwise the old loop would go on beside the new one and double the sound.
        IEnumerable<Wait> PlayTypingSound(Motion typingOfLine)
        {
            while (typingOfLine.IsRunning)
            {
                Stage.Sound("Typing");
                yield return Wait.Seconds(0.11);
            }
        }
    }

    private void StopTypewriter() => typing?.Stop();
}
