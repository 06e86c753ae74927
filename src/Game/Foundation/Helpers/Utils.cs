using System.Globalization;

namespace Dornapel.Game.Foundation;

/// <summary>Reads texts the same way in every language.</summary>
public static partial class Utils
{
    public static bool TryGetFloatParse(string? text, out float result) => float.TryParse(text, CultureInfo.InvariantCulture, out result);
}
