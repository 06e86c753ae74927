/*
 * Shows three task rows without their usual panel and checks that only an affordable task's row is
 * removed when pressed.
 */
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Home;

public sealed class TaskRowsScene : RoomScene
{
    protected override void Build()
    {
        var content = ShowRoom(new(CharType.Character, 1), done: 0, stars: 1).CurrentAreaDecorationObjectsManager!.Content;
        // Tasks 2 to 4. The player's only star pays for the first of them, but not for the last.
        var rows = new AreaInfo(Rooms.Areas, content).AreaLevelDatas.Skip(1).Take(3)
            .Select(task => new BuildAreaTask(Ui, content, content.GetTaskDataById(task.LevelNumber)!, DoNothing)).ToList();
        Add(new Column(Gap.Small, rows), 540, 960);

        // The expensive task is pressed first, while the star is still unspent, so its row stays
        // because of the price and not because the star is gone.
        Step("press a task that is too expensive", () => Click(rows[2].ButtonDoIt));
        Expect("its row stays", () => rows[2].Parent is not null);
        Step("press a task that the player can afford", () => Click(rows[0].ButtonDoIt));
        Expect("its row is removed", () => rows[0].Parent is null);
        Step("tick off a task", rows[1].DoCheckMarkAnimation);
    }
}
