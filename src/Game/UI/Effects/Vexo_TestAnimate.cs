using System.Globalization;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A word whose letters pop up one after the other.</summary>
public sealed class Vexo_TestAnimate : Row
{
    /// <summary>The scale of a letter at the end. Its font is smaller by the same factor.</summary>
    private const float ScaleValue = 2;
    private const double EaseoverShoot = 3;

    public double Duration { get; init; } = 0.5;

    /// <summary>The seconds from one letter to the next.</summary>
    public double LetterGap { get; init; } = 0.5;

    private readonly List<Node> letters = [];

    /// <param name="fontSize">The size of the letters at the end.</param>
    public Vexo_TestAnimate(Ui ui, string text, float fontSize, Colour rim) : base(Gap.None)
    {
        var characters = StringInfo.GetTextElementEnumerator(text);
        while (characters.MoveNext())
        {
            var letter = new Heading(ui.Stage.Lettering, characters.GetTextElement(), fontSize / ScaleValue, rim)
            {
                Anchor = new(0.5f),
                Scale = 0,
            };
            Add(new Node { Size = letter.Size * ScaleValue }).Add(letter);
            if (!string.IsNullOrWhiteSpace(letter.Text)) letters.Add(letter);
        }
    }

    public void AnimateText()
    {
        for (var i = 0; i < letters.Count; i++)
            letters[i].Shrink(0, seconds: 0).Wait(i * LetterGap).Grow(ScaleValue, Duration, Spring);
    }

    private static double Spring(double t) => 1 + (t - 1) * (t - 1) * ((EaseoverShoot + 1) * (t - 1) + EaseoverShoot);
}
