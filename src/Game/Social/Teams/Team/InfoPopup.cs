using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Teams;

/// <summary>Explains the benefits of a team.</summary>
public sealed class InfoPopup(Ui ui) : HelpPage(
    ui, ui.Texts["Team/Teams"], Theme.Teal,
    ("people/TeamBadge1", ui.Texts["Team/Info/Join"]),
    ("rewards/Life", ui.Texts["Team/Info/Lives"]),
    ("ui/Trophy", ui.Texts["Team/Info/Win"]));
