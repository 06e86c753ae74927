/*
 * Gives text fields the system's clipboard and SDL's text input for one window, which delivers
 * typed text between Begin and End.
 */
using System.Numerics;
using Dornapel.Platform.Input;
using SDL;
using static SDL.SDL3;

namespace Dornapel.Platform.Window;

internal sealed unsafe class WindowTextHost(SDL_Window* window, Func<Vector2, Vector2> toWindow) : TextHost
{
    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public override void Begin(Vector2 upperLeft, Vector2 lowerRight)
    {
        var corner = toWindow(upperLeft);
        // Subtracting two converted corners cancels any offset in toWindow, so that only its scale
        // affects the size.
        var size = toWindow(lowerRight) - toWindow(upperLeft);
        var area = new SDL_Rect { x = (int)corner.X, y = (int)corner.Y, w = (int)size.X, h = (int)size.Y };
        const int cursorOffset = 0;
        SDL_SetTextInputArea(window, &area, cursorOffset);
        SDL_StartTextInput(window);
    }

    public override void End() => SDL_StopTextInput(window);
}
