using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>What a level asks for, and what the player takes along.</summary>
public sealed class LevelEnterPopup : Dialog
{
    /// <summary>Into the level, with the chosen boosters.</summary>
    public event Action<IReadOnlyList<Match3BoosterType>>? Played;

    public TextButton PlayButton { get; }

    public IReadOnlyList<LevelEnterBoosterItem> Boosters { get; }

    private readonly bool areBoostersNew;

    /// <param name="areBoostersNew">The player meets the boosters here: they call for a press.</param>
    public LevelEnterPopup(
        Ui ui, int level, IReadOnlyList<(Picture Picture, int Amount)> targets,
        IReadOnlyList<(Match3BoosterType Type, int Amount)> boosters, bool areBoostersNew = false,
        Func<Match3BoosterType, bool>? isDisabled = null)
        : base(ui, ui.Texts["Level/Number", level])
    {
        this.areBoostersNew = areBoostersNew;
        Boosters = [.. boosters.Select(booster => new LevelEnterBoosterItem(
            Stage, booster.Type, booster.Amount, level < Booster.Of(booster.Type)!.FreeLevel, isDisabled?.Invoke(booster.Type) == true))];
        var heading = Boosters.All(item => item.IsLocked) ? "Boosters/Later" : areBoostersNew ? "Boosters/New" : "Boosters/Choose";
        var info = ui.Caption("", TypeSize.Small);
        info.Wraps = false;
        foreach (var item in Boosters) item.Pressed += () => info.Text = item.IsSelected ? Texts[$"BoosterType.info.{item.BoosterType}"] : "";
        PlayButton = ui.MainButton(Texts["Button/Play"]);
        Content.Spacing = Gap.Small + 4;
        Content.Put(
            ui.Caption(Texts["Level/Goals"]), new TargetPanel(Stage, targets),
            ui.Caption(Texts[heading]), new Row(Gap.Medium, Boosters), info, PlayButton);
        PlayButton.Pressed += () =>
        {
            Close();
            Played?.Invoke([.. Boosters.Where(booster => booster.IsSelected).Select(booster => booster.BoosterType)]);
        };
    }

    protected override void Opened()
    {
        if (!areBoostersNew) return;
        for (var i = 0; i < Boosters.Count; i++)
        {
            var motion = Boosters[i].Content.Begin().Wait(0.6 + 0.15 * i).Grow(1.12f, 0.2, AutoEase.SineInOut).Then().Shrink(1, 0.3, AutoEase.SineInOut).Wait(1).Loop();
            foreach (var item in Boosters) item.Pressed += motion.Stop;
        }
    }
}
