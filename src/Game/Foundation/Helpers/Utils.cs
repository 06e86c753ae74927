using System.Globalization;

namespace Dornapel.Game.Foundation;

/// <summary>Reads numbers and times in the same form on every device, whatever its language.</summary>
public static partial class Utils
{
    public static bool TryGetFloatParse(string? text, out float result) => float.TryParse(text, CultureInfo.InvariantCulture, out result);
}
