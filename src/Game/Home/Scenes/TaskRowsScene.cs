using Dornapel.Platform.Interface;

namespace Dornapel.Game.Home;

public sealed class TaskRowsScene : RoomScene
{
    protected override void Build()
    {
        var content = ShowRoom(new(CharType.Character, 1), done: 0, stars: 1).CurrentAreaDecorationObjectsManager!.Content;
        var rows = new AreaInfo(Rooms.Areas, content).AreaLevelDatas.Skip(1).Take(3)
            .Select(level => new BuildAreaTask(Ui, content, content.GetTaskDataById(level.LevelNumber)!, () => { })).ToList();
        Add(new Column(Gap.Small, rows), 540, 960);

        Step("one that is too dear", () => Click(rows[2].ButtonDoIt));
        Expect("it stays", () => rows[2].Parent is not null);
        Step("one that is not", () => Click(rows[0].ButtonDoIt));
        Expect("it goes", () => rows[0].Parent is null);
        Step("tick one off", rows[1].DoCheckMarkAnimation);
    }
}
