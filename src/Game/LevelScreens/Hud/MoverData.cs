using System.Numerics;
using Dornapel.Game.Board;

namespace Dornapel.Game.LevelScreens;

/// <summary>The jump of an icon that stands for a number of extra moves or special sweets.</summary>
/// <param name="speed">The duration in seconds.</param>
/// <param name="jumpForce">The height of the jump.</param>
internal sealed record MoverData(
    JumpObjType type, int amount, Vector2 startPos, Vector2 targetPos, double speed, float jumpForce = 160);
