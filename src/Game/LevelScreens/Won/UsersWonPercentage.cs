using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A swinging tag with the percentage of players who get this far.</summary>
internal sealed class UsersWonPercentage : Row
{
    /// <param name="shares">The percentages, at even steps from the first level to the last.</param>
    public UsersWonPercentage(Ui ui, int level, IReadOnlyList<double> shares) : base(0)
    {
        var last = ui.Game.GameConfigManager.GetIntConfiguration("MaxLevel", Globalvariables.MaxPlayableLevel);
        var exactIndex = Math.Clamp((level - 1.0) / (last - 1), 0, 1) * (shares.Count - 1);
        var indexBelow = Math.Min((int)exactIndex, shares.Count - 2);
        var share = double.Lerp(shares[indexBelow], shares[indexBelow + 1], exactIndex - indexBelow);
        var percentageText = ui.Texts["Success/Solved", ("share", ui.Texts.ToFormat(share, "0.00"))];
        Add(ui.Heading(percentageText, TypeSize.Small, Theme.Purple));
        Clock = ui.Stage.Clocks.Real;
        RotateTag();
    }

    private void RotateTag() => Begin().RotateTo(3, 1, AutoEase.Linear).Then().RotateTo(-3, 1, AutoEase.Linear)
        .Then().RotateTo(3, 1, AutoEase.Linear).Then().RotateTo(0, 1, AutoEase.Linear).Loop();
}
