using Dornapel.Game;
using Dornapel.Platform.Interface;

namespace Dornapel.Tests.Platform.Interface;

/// <summary>Goes through every small scene as a person would.</summary>
public class SmallSceneTests
{
    private static readonly SortedDictionary<string, Func<SmallScene>> Scenes =
        SmallScene.In(typeof(SmallScene).Assembly, typeof(GameRoot).Assembly);

    public static TheoryData<string> Names => [.. Scenes.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Scene_plays_as_expected(string name)
    {
        using var stage = new TestStage();
        var scene = Scenes[name]();
        scene.Open(stage.Stage, new InputRouter(stage.Stage));
        scene.PassTime(SmallScene.StepTime);
        Assert.Empty(scene.Failures(0));
        for (var i = 0; i < scene.Steps.Count; i++)
        {
            scene.Steps[i].Run();
            scene.PassTime(SmallScene.StepTime);
            Assert.True(!scene.Failures(i + 1).Any(), $"{scene.Steps[i].Name}: not so: {string.Join("; ", scene.Failures(i + 1))}");
        }
        using var picture = stage.Draw();
        Assert.Empty(stage.Log);
    }
}
