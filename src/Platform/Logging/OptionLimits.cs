/*
 * Gives numeric command-line options and arguments a lower bound. Both overloads attach a
 * validator that runs the same check during parsing, then return the object they were given, so
 * calls can be chained.
 */
using System.CommandLine;
using System.CommandLine.Parsing;
using System.Globalization;
using System.Numerics;

namespace Dornapel.Platform.Logging;

public static class OptionLimits
{
    /// <summary>Rejects numbers below the minimum, and text that isn't a number.</summary>
    public static Option<T> AtLeast<T>(this Option<T> option, T min) where T : INumber<T>
    {
        option.Validators.Add(given => Check(given, option.Name, min));
        return option;
    }

    /// <inheritdoc cref="AtLeast{T}(Option{T}, T)"/>
    public static Argument<T> AtLeast<T>(this Argument<T> argument, T min) where T : INumber<T>
    {
        argument.Validators.Add(given => Check(given, argument.Name, min));
        return argument;
    }

    private static void Check<T>(SymbolResult given, string name, T min) where T : INumber<T>
    {
        // Without tokens this is true, so an omitted option passes. With a minimum of 1, "1"
        // passes, but "0" and "abc" fail.
        var isValid = given.Tokens.All(word => T.TryParse(word.Value, CultureInfo.InvariantCulture, out var number) && number >= min);
        if (!isValid) given.AddError($"{name} takes a number from {min}.");
    }
}
