/*
 * Lays out the goals, a row of booster slots and the Play button of a level. Each slot keeps its
 * own selection, and the popup gathers these only when Play is pressed. It does not start the
 * level itself: listeners of Played do that.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>What a level asks for, and what the player takes along.</summary>
public sealed class LevelEnterPopup : Dialog
{
    private static readonly Colour Ink = Colour.Of("#a4602a");

    /// <summary>Into the level, with the chosen boosters.</summary>
    public event Action<IReadOnlyList<Match3BoosterType>>? Played;

    public TextButton PlayButton { get; }

    public IReadOnlyList<LevelEnterBoosterItem> Boosters { get; }

    public LevelEnterPopup(
        Stage stage, int level, IReadOnlyList<(Picture Picture, int Amount)> targets, IReadOnlyList<(Match3BoosterType Type, int Amount)> boosters)
        : base(stage, $"Level {level}", height: 1018)
    {
        Body.Add(new Label(stage.Lettering, "Goals", 46) { Place = new(450, 122), Colour = Ink });
        Body.Add(new TargetPanel(stage, targets) { Place = new(450, 263) });
        Body.Add(new Label(stage.Lettering, "Choose your boosters", 46) { Place = new(450, 430), Colour = Ink });
        // The row is centred on 450 with steps of 260: three boosters stand at 190, 450 and 710,
        // two at 320 and 580.
        Boosters = [.. boosters.Select((booster, i) => Body.Add(new LevelEnterBoosterItem(stage, booster.Type, booster.Amount)
        {
            Place = new(450 + (i - (boosters.Count - 1) / 2f) * 260, 598),
        }))];
        PlayButton = Body.Add(new TextButton(stage, Tint.Green, "Play", 520, 160) { Place = new(450, 862), Rest = 1 });
        PlayButton.Pressed += () =>
        {
            // Close comes first, so Played is raised on a popup already told to close. The list is
            // empty if nothing is chosen.
            Close();
            Played?.Invoke([.. Boosters.Where(booster => booster.IsSelected).Select(booster => booster.BoosterType)]);
        };
    }
}
