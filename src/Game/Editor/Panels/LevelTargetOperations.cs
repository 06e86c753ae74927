/*
 * Lists the level's goals as cards and compares each amount with what the level can supply.
 * AddGoal picks a starting amount from the number of matching things, and GenerateTargetItem
 * builds the card. A card knows its goal by its place in targetItems and works out its verdict
 * again in the callback given to Bench.Follow, with Missing as the measure for the text, the icon
 * and the red ground.
 */
using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The level's goals, each with a note whether the level provides enough for it.</summary>
public sealed class LevelTargetOperations : EditorPanel
{
    private const int UsualAmount = 10;
    private const int MaxAmount = LevelCheck.MaxAmount;

    public LevelTargetOperations(LevelEditorManager editor) : base(editor, spacing: 7) => Put(
        Bench.Heading("Goals", Text("Goals"), Bench.Tool("Add", Text("AddGoal"), OpenBigPanel)),
        Rows(() => Level.targetItems.Select(goal => (Type: goal.type, Picture: Match3TargetItemsImages.Of(goal.type, Level))),
            (goal, place) => GenerateTargetItem(goal.Type, goal.Picture, place)));

    private void OpenBigPanel() =>
        KindPicker.OfGoals(Manager, Text("AddGoal"), Level.targetItems.Select(goal => goal.type), AddGoal);

    /// <summary>Adds a goal for all matching things on the board. If there are none or too many, the goal gets a default amount.</summary>
    private void AddGoal(Match3TargetItemEnum goal)
    {
        // This count leaves out what the spawners may add, and the next one includes it. The first
        // suggests an amount, the second tells whether the supply is endless.
        var onBoard = Manager.CheckTotalTargetTypesAvailableInBoard(goal, canCheckSpawn: false);
        var isEndless = Manager.CheckTotalTargetTypesAvailableInBoard(goal) >= EditorTargetCounterSystem.Unlimited;
        // With 12 on the board the goal asks for 12. With none there, it asks for 10 if the supply
        // is endless and for 1 if not.
        var defaultAmount = isEndless ? UsualAmount : 1;
        var amount = onBoard is > 0 and <= MaxAmount ? onBoard : defaultAmount;
        Change(level => level.targetItems.Add(new() { type = goal, targetItemAmount = amount }));
    }

    private Row GenerateTargetItem(Match3TargetItemEnum goal, string picture, int place)
    {
        var targetInputField = Bench.Clamping(
            Text("GoalAmount", place + 1), () => Level.targetItems[place].targetItemAmount,
            UpdateDataFromUI, min: 0, MaxAmount, width: 64);
        var sign = Bench.Icon("Good", 26);
        var verdict = Bench.Say("", Bench.Small);
        var targetCounter = Bench.Caption("");
        var row = Bench.Card(
            Bench.Picture(picture, 46), targetInputField, sign,
            new Column(spacing: -2, verdict, targetCounter) { Align = Align.Left, FillsWidth = true },
            Bench.Cross(Text("RemoveGoal", place + 1), RemoveThisItem));
        // The negative order puts the ground behind the card's content. Its opacity glides to 1
        // while something is missing and back to 0 when the supply is enough.
        var red = row.Add(new FaultGround(Bench) { Floats = true, Order = -1 });
        Bench.Gliding(red, () => Missing() > 0 ? 1 : 0, opacity => red.Opacity = opacity);
        return Bench.Follow(row, _ =>
        {
            // Missing is above 0 only if the supply falls short. If goals of 10 and 5 share a
            // supply of 12, the first is at -2 and the second at 15 - 12 = 3, so only the second
            // is at fault.
            var (isGood, text) = JudgeSupply(goal, Missing());
            var ink = isGood ? BenchInk.Good : BenchInk.Fault;
            verdict.Words = text;
            verdict.Colour = ink;
            targetCounter.Colour = ink;

            var icon = Bench.Art(isGood ? "IconGood" : "IconFault");
            // Compared before the new icon is set, since afterwards both would be equal. The sign
            // therefore bounces only when the verdict turns, and only if it is on stage.
            var hasChanged = sign.Picture != icon;
            sign.Picture = icon;
            if (hasChanged && sign.IsOnStage) sign.Begin().GrowThrough([(1.4f, 0.08), (1, 0.15)]);

            // If spawners add to the supply, the words say that more will fall, but the number
            // remains the one on the board.
            var onBoard = Manager.CheckTotalTargetTypesAvailableInBoard(goal, canCheckSpawn: false);
            var withSpawned = Manager.CheckTotalTargetTypesAvailableInBoard(goal);
            // An endless supply has no number to show.
            targetCounter.Words = onBoard >= EditorTargetCounterSystem.Unlimited ? Names.Of(goal)
                : withSpawned > onBoard ? Text("MoreFall", onBoard)
                : Text("OnBoard", onBoard);
        });

        // Earlier goals for the same items use up a part of the supply.
        int Missing() =>
            EditorTargetValidationService.AmountWithEarlierGoals(place, Level.targetItems)
            - Manager.CheckTotalTargetTypesAvailableInBoard(goal);

        void UpdateDataFromUI(int amount) => Change(level => level.targetItems[place].targetItemAmount = amount);

        void RemoveThisItem() => Change(level => level.targetItems.RemoveAt(place));
    }

    /// <summary>The red ground of a card, which can fade.</summary>
    private sealed class FaultGround(Bench bench) : Node
    {
        /// <summary>
        /// The ground takes its size from the card on each paint, so it needs a parent before it is
        /// painted.
        /// </summary>
        protected override void Paint(Painter painter) => painter.DrawPanel(bench.Art("CardFault"), default, Parent!.Size);
    }
}
