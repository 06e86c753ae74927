using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Team;

/// <summary>The pictures and texts in which the three team events differ.</summary>
/// <param name="Art">The beginning of the names of the event's pictures, such as "Quest".</param>
/// <param name="Token">The picture of the event's points.</param>
/// <param name="Steps">Three pictures that explain the event, each with the key of a short text.</param>
public sealed record TeamEventLook(string Art, string Token, IReadOnlyList<(string Picture, string Text)> Steps)
{
    /// <summary>The key of the message for a team that is too small, in which {0} is the required number of members.</summary>
    public string TooFewMembers { get; init; } = "";

    /// <summary>The key of the text on the panel's button once the event has finished.</summary>
    public string FinishedWord { get; init; } = "Time/Finished";

    public string Name => $"Team {Art.ToLowerInvariant()}";

    public string Header => $"teamevents/{Art}Header";

    public string About => $"Team{Art}/About";

    public Theme Theme => Theme.Pink with { Well = $"teamevents/Well{Art}" };

    /// <summary>The pictures of <see cref="Steps"/>, each with the key of a longer text for the help.</summary>
    public IReadOnlyList<(string Picture, string Text)> Help => [.. Steps.Select((step, i) => (step.Picture, $"Team{Art}/Help{i + 1}"))];
}
