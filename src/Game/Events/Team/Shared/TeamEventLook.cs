using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Team;

/// <summary>What tells the three team events apart on their screens.</summary>
/// <param name="Art">With which its pictures begin: "Quest".</param>
/// <param name="Token">The picture of its points.</param>
/// <param name="Steps">Three pictures, each with the key of its few words.</param>
public sealed record TeamEventLook(string Art, string Token, IReadOnlyList<(string Picture, string Text)> Steps)
{
    /// <summary>The key of what a team that is too small is told, with the least number as {0}.</summary>
    public string TooFewMembers { get; init; } = "";

    /// <summary>The key of what its popup's button says once it has finished.</summary>
    public string FinishedWord { get; init; } = "Time/Finished";

    public string Name => $"Team {Art.ToLowerInvariant()}";

    public string Header => $"teamevents/{Art}Header";

    public string About => $"Team{Art}/About";

    public Theme Theme => Theme.Pink with { Well = $"teamevents/Well{Art}" };

    public IReadOnlyList<(string Picture, string Text)> Help => [.. Steps.Select((step, i) => (step.Picture, $"Team{Art}/Help{i + 1}"))];
}
