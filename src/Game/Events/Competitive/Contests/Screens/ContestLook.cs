using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The pictures and texts of a contest.</summary>
/// <param name="Name">The name of the contest's button. Without spaces, it is also part of the names of the contest's pictures and
/// texts.</param>
/// <param name="Header">The header picture of its page and its invitation.</param>
/// <param name="Token">The picture of a point.</param>
/// <param name="ActionPicture">The picture of the action that earns points.</param>
/// <param name="StartQuote">The player's task.</param>
public sealed record ContestLook(string Name, Theme Theme, string Header, string Token, string ActionPicture, Words StartQuote)
{
    public string Id => Name.Replace(" ", "");

    /// <summary>The text key of the button that starts the contest.</summary>
    public string StartWord { get; init; } = "Start";

    /// <summary>The player's task in a few words, for the strip that invites them.</summary>
    public Words? StripQuote { get; init; }

    /// <summary>Whether the player joins even by closing the invitation.</summary>
    public bool StartsOnClose { get; init; } = true;

    /// <summary>Whether a win is shown on the contest's page instead of a <see cref="ContestWon"/>.</summary>
    public bool ShowsWinOnPage { get; init; }

    public Theme StripTheme { get; init; } = Theme;

    /// <inheritdoc cref="Trophy.FliesAsBadge"/>
    public bool FliesAsBadge { get; init; }

    /// <summary>The sounds with which the contest's points appear and land on the home screen, instead of the usual sounds.</summary>
    public (string Appears, string Lands)? FlightSounds { get; init; }

    /// <summary>Makes the picture beside the button on the contest's strip. The default is the token.</summary>
    public Func<Node>? Emblem { get; init; }

    /// <summary>Returns the text of a row's score on the contest's strip. The default is the token with the points.</summary>
    public Func<IContestRow, Words>? Score { get; init; }

    /// <summary>The pictures of the three steps to a reward.</summary>
    public IReadOnlyList<string> Steps => [ActionPicture, Token, "rewards/ChestGold"];

    /// <summary>The key of one of the contest's own texts.</summary>
    public string Key(string text) => $"{Id}/{text}";
}
