/*
 * Measures texts and the way labels break them into lines, with the game's real typeface at size
 * 50. The expected numbers of lines therefore depend on that font file. A lettering is loaded for
 * every test case and disposed after it.
 */
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Platform;

public sealed class LabelTests : IDisposable
{
    private readonly Lettering lettering = new(Path.Combine(TestStage.Assets, "font", "Sugar-Bold.ttf"));

    [Fact]
    public void All_digits_have_the_same_width()
    {
        // Four equal digits in a row make a difference between two digits four times as large
        // against the tolerance.
        var width = lettering.WidthOf("1111", 50);
        for (var digit = '0'; digit <= '9'; digit++) Assert.Equal(width, lettering.WidthOf(new string(digit, 4), 50), 0.01);
    }

    /// <summary>A width or height of 0 means no limit.</summary>
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(300, 0, 3)]
    [InlineData(300, 110, 2)]
    public void Text_breaks_and_shrinks_to_fit_its_room(float width, float height, int lines)
    {
        // At a width of 300 the text takes three lines. A height of 110 is too low for them, so
        // the letters shrink until two lines are enough.
        var label = new Label(lettering, "Sweets for the whole family", 50) { Room = new(width, height) };
        // A label with a limited width is as wide as its room, not as its text.
        Assert.Equal(width > 0 ? width : lettering.WidthOf(label.Text, 50), label.Width, 0.01);
        Assert.Equal(lines, label.LineCount);
    }

    [Theory]
    [InlineData("The cart brings it to you at home", 620)]
    [InlineData("Vite, quinze victoires à gagner !", 600)]
    public void No_line_holds_a_single_short_word(string text, float width)
    {
        var label = new Label(lettering, text, 50) { Room = new(width, 0) };
        Assert.Equal(2, label.LineCount);
        // If the last line held only a short word, the first would have more than three quarters of the text.
        Assert.InRange(label.Fit.Size.X, 0, lettering.WidthOf(text, 50) * 0.75f);
    }

    [Fact]
    public void Letters_missing_from_the_typeface_take_up_space_but_an_empty_text_takes_none()
    {
        Assert.True(lettering.WidthOf("Zoë 🍰 Привет", 50) > lettering.WidthOf("Zoë ", 50));
        Assert.Equal(0, new Label(lettering, "", 50).Width);
    }

    public void Dispose() => lettering.Dispose();
}
