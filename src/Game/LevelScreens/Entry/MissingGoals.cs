/*
 * Shows each goal of a lost level with its result, one shortly after the other. A met goal dims
 * its picture and grows a tick over it, while an unmet one shows the number left and makes its
 * picture hop once. The line length comes from TargetPanel, and the colours of a hard level from
 * DifficultyLook.
 */
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The goals of a lost level: a tick on those that were met, beside the others how many were missing.</summary>
internal sealed class MissingGoals : Row
{
    private const float Room = 740;

    public MissingGoals(Ui ui, IReadOnlyList<Match3TargetItemBaseModel> goals, CandyLevelData? level, DifficultyLook look) : base(0)
    {
        (FillsWidth, Padding) = (true, new(Gap.Small, Gap.Small));
        if (look.Emblem is null) Ground = ui.Art["ui/PanelInset"];
        else (Fill, Border, Corner) = (look.Inset, look.Letters with { Alpha = 50 }, 36);
        PerLine = TargetPanel.InLine(goals.Count);
        var width = Room / PerLine;
        // Half of the goal's width is kept free for the number: three in a line give about 247
        // each and a picture of 123, while two reach the cap of 128.
        var size = Math.Min(128, width / 2);
        foreach (var (place, goal) in goals.Index())
        {
            var picture = new Sprite(ui.Art[Match3TargetItemsImages.Of(goal.Type, level)]) { Size = new(size) };
            // The tick is added to this holder and not to the picture, so dimming the picture does
            // not dim the tick.
            var holder = new Node { Size = picture.Size, Clock = ui.Stage.Clocks.Real };
            picture.Anchor = new(0.5f);
            holder.Add(picture);
            var missing = goal.IsMet ? null : ui.Heading($"{goal.Left}");
            missing?.Wraps = false;
            Add(new Row(Gap.Tiny, holder, missing) { Width = width });
            if (goal.IsMet)
            {
                picture.Opacity = 0.55f;
                var tick = holder.Add(
                    new Sprite(ui.Art["ui/Checkmark"]) { Size = new(size * 0.72f), Anchor = new(0.94f, 0.7f), Scale = 0 });
                tick.Begin().Wait(0.5 + 0.15 * place).Then().Grow(1, 0.25, AutoEase.BackOut);
            }
            else picture.Begin().Wait(0.8 + 0.25 * place).Then().JumpTo(0, 0, 22, 0.35);
        }
    }
}
