using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A swinging tag that says how many players get this far.</summary>
internal sealed class UsersWonPercentage : Row
{
    private const int maxLevel = 7550;
    private const double minPercentage = 99.99;
    private const double maxPercentage = 30;

    public UsersWonPercentage(Ui ui, int level) : base(0)
    {
        var share = double.Lerp(minPercentage, maxPercentage, (Math.Clamp(level, 1, maxLevel) - 1.0) / (maxLevel - 1));
        var percentageText = ui.Texts["Success/Solved", ("share", ui.Texts.ToFormat(share, "0.00"))];
        Add(ui.Heading(percentageText, TypeSize.Small, Theme.Purple));
        Clock = ui.Stage.Clocks.Real;
        RotateTag();
    }

    private void RotateTag() => Begin().RotateTo(3, 1, AutoEase.SineInOut).Then().RotateTo(-3, 1, AutoEase.SineInOut).Loop();
}
