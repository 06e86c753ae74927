using System.CommandLine;
using System.CommandLine.Parsing;
using System.Globalization;
using System.Numerics;

namespace Dornapel.Platform.Logging;

public static class OptionLimits
{
    /// <summary>Refuses smaller numbers, and what is no number at all.</summary>
    public static Option<T> From<T>(this Option<T> option, T least) where T : INumber<T>
    {
        option.Validators.Add(given => Check(given, option.Name, least));
        return option;
    }

    /// <inheritdoc cref="From{T}(Option{T}, T)"/>
    public static Argument<T> From<T>(this Argument<T> argument, T least) where T : INumber<T>
    {
        argument.Validators.Add(given => Check(given, argument.Name, least));
        return argument;
    }

    private static void Check<T>(SymbolResult given, string name, T least) where T : INumber<T>
    {
        if (given.Tokens.Any(word => !T.TryParse(word.Value, CultureInfo.InvariantCulture, out var number) || !(number >= least)))
            given.AddError($"{name} takes a number from {least}.");
    }
}
