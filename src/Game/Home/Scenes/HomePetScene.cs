/*
 * Moves the view of a pet's room with a flick and the mouse wheel, then lets the characters cheer.
 * The camera checks distinguish gliding on from merely following the drag.
 */
using Dornapel.Game.App;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Home;

public sealed class HomePetScene : RoomScene
{
    protected override void Build()
    {
        Reach(new(CharType.Character, 1), done: 9);
        // Reach makes its room the current one, so the pet's room must come last.
        Reach(new(CharType.Pet, 2), done: 8, stars: 3);
        Ground.Add(new UICanvasController(App, onTabChanged: new(Game.Log)));
        var page = Rooms.RoomPage!;

        Step("flick the room", () => Drag(page, -300, 0));
        // The drag alone would move the view to 3.4.
        Expect("the room has glided on", () => page.Camera.CameraPosition.X > 5);
        Step("turn the wheel back", () => Input.Take(new Wheel(new(540, 700), new(0, -3))));
        Expect("the room has moved back", () => page.Camera.CameraPosition.X < 3);
        Step("cheer", () =>
        {
            var characters = page.CurrentAreaDecorationObjectsManager!.CharacterDecorationObject;
            // The cheer is passed as a callback, so it starts once the camera is back at its
            // default position.
            page.Camera.SetDefaultCameraPosition(seconds: 0.2, then: characters.Cheer);
        });
    }
}
