/*
 * Builds one card for each of the level's super rockets, with controls to add, change and remove
 * them. The cards know their rocket only by its place in the list: the controls read it through
 * Rocket and write it through Set, which hands the change to Change. Rows makes the cards, keyed
 * by target type and board size. The other values stay out of the key, because the controls read
 * them again through functions.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The super rockets in the level's file. The game does not use them.</summary>
public sealed class SuperRocketsPanel : EditorPanel
{
    public SuperRocketsPanel(LevelEditorManager editor) : base(editor) => Put(
        Bench.Heading("Blocks", Text("SuperRockets"), Bench.Tool("Add", Text("AddRocket"), () => Change(AddRocket))),

        // A new size of the board rebuilds the cards, because it limits the coordinates in them.
        Rows(() => Level.superRocket.Select(rocket => (rocket.targetItemType, Level.boardWidth, Level.boardHeight)),
            (rocket, place) => RocketCard(place, rocket.targetItemType)),
        Bench.When(() => Level.superRocket.Count > 0, Bench.Note(Text("RocketsNote"))));

    /// <summary>
    /// An empty list gives DefaultIfEmpty's 0, so the first rocket gets index 1. With indexes 1 and
    /// 4 the next is 5: gaps aren't filled.
    /// </summary>
    private static void AddRocket(CandyLevelData level) => level.superRocket.Add(new()
    {
        index = level.superRocket.Select(rocket => rocket.index).DefaultIfEmpty().Max() + 1,
        targetItemType = Match3TargetItemEnum.BlueColor,
        value = 10,
        superRocketType = SuperRocketDirection.Up,
    });

    /// <summary>
    /// The target comes in as a fixed value because it decides the card's picture. Picking another
    /// goal changes the key in Rows, so the card is made again with the new picture.
    /// </summary>
    private Column RocketCard(int place, Match3TargetItemEnum target)
    {
        // Places count from 0 and names from 1, so the card at place 0 is rocket 1.
        var name = Text("SuperRocket", place + 1);
        var card = Bench.Stack(
            Bench.Setting(name,
                Bench.Caption(Text("Index")), Figure("Index", rocket => rocket.index, (rocket, index) => rocket.index = index),
                Bench.Cross(Text("RemoveKind", ("kind", name)), () => Change(level => level.superRocket.RemoveAt(place)))),
            SquareSetting(Text("Square"), () => new(Rocket().mainX, Rocket().mainY),
                at => Set(rocket => (rocket.mainX, rocket.mainY) = at), name),
            Bench.Line(
                Bench.Cell(target == default ? Bench.Icon("Goals") : Bench.Picture(Match3TargetItemsImages.Of(target), 38),
                    FullName("Takes"), size: new(48),
                    () => KindPicker.OfGoals(Manager, Text("Takes"), taken: [], goal => Set(rocket => rocket.targetItemType = goal))),
                Figure("Amount", rocket => rocket.value, (rocket, amount) => rocket.value = amount),
                Bench.Menu(FullName("Leads"), Enum.GetValues<SuperRocketDirection>, direction => Names.Of(direction),
                    () => Rocket().superRocketType, direction => Set(rocket => rocket.superRocketType = direction))));
        card.Ground = Bench.Art("Card");
        card.Padding = new(12, 8);
        card.Spacing = 6;
        return card;

        // The control's name with the rocket's before it, because all cards have the same controls.
        Words FullName(string key) => Words.Join(name, ": ", Text(key));

        // Valid only while the list is longer than place, as the indexer throws beyond its end.
        SuperRocketData Rocket() => Level.superRocket[place];

        // Finds the rocket in the level that Change passes in, so the edit lands on that level's
        // list.
        bool Set(Action<SuperRocketData> change) => Change(level => change(level.superRocket[place]));

        BenchField Figure(string key, Func<SuperRocketData, int> get, Action<SuperRocketData, int> set) =>
            Bench.Number(FullName(key), () => get(Rocket()), figure => Set(rocket => set(rocket, figure)), min: 0, LevelCheck.MaxAmount);
    }
}
