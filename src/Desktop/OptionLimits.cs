using System.CommandLine;
using System.Numerics;

namespace Dornapel.Desktop;

internal static class OptionLimits
{
    /// <summary>Refuses smaller numbers, and what is no number at all.</summary>
    public static Option<T> From<T>(this Option<T> option, T least) where T : INumber<T>
    {
        option.Validators.Add(given =>
        {
            if (!(given.GetValueOrDefault<T>() >= least)) given.AddError($"{option.Name} takes a number from {least}.");
        });
        return option;
    }
}
