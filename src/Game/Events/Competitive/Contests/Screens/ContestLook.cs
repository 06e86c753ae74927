using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The pictures and words of one contest.</summary>
/// <param name="Name">Of its button; without its spaces it is in the names of its strip, its well and its texts.</param>
/// <param name="Header">The head of its page and of its invitation.</param>
/// <param name="Token">A point.</param>
/// <param name="Deed">What brings points.</param>
/// <param name="StartQuote">What the player is to do.</param>
public sealed record ContestLook(string Name, Theme Theme, string Header, string Token, string Deed, Words StartQuote)
{
    public string Id => Name.Replace(" ", "");

    /// <summary>On the button that starts it.</summary>
    public string StartWord { get; init; } = "Start";

    /// <summary>What the player is to do, in a few words, on the strip that invites him.</summary>
    public Words? StripQuote { get; init; }

    /// <summary>Whoever leaves its invitation has joined, in whatever way he leaves.</summary>
    public bool StartsOnClose { get; init; } = true;

    /// <summary>Its page shows how it was won, before the player is told.</summary>
    public bool IsSeenFirst { get; init; }

    public Theme StripTheme { get; init; } = Theme;

    /// <inheritdoc cref="Trophy.FliesAsBadge"/>
    public bool FliesAsBadge { get; init; }

    /// <summary>As its points appear at home, and as they land; without them, the usual ones.</summary>
    public (string Appears, string Lands)? FlightSounds { get; init; }

    /// <summary>On its strip, beside the button; without it, its token.</summary>
    public Func<Node>? Emblem { get; init; }

    /// <summary>A row's score on its strip; without it, its token and its points.</summary>
    public Func<IContestRow, Words>? Score { get; init; }

    /// <summary>The pictures of the three steps to its reward.</summary>
    public IReadOnlyList<string> Steps => [Deed, Token, "rewards/ChestGold"];

    /// <summary>The key of one of its own texts.</summary>
    public string Key(string text) => $"{Id}/{text}";
}
