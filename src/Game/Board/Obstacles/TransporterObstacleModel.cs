namespace Dornapel.Game.Board;

/// <summary>One square of a conveyor belt, and how it is drawn. What lies on the square travels; the belt stays where it is.</summary>
public sealed class TransporterObstacleModel
{
    public MyBoardItemSquarePosition Position { get; }

    /// <summary>The step to the square ahead.</summary>
    public MyBoardItemSquarePosition Direction { get; }

    /// <summary>Where its load goes: beside it, or beyond a portal.</summary>
    public TransporterObstacleModel Next { get; internal set; }

    public TransporterObstacleModel Previous { get; internal set; }

    /// <summary>The load leaves through a portal at the end of this square.</summary>
    public bool IsTransporterEnter { get; internal set; }

    /// <summary>The load comes in through a portal at the beginning of this square.</summary>
    public bool IsTransporterOut => Previous.IsTransporterEnter;

    public bool IsCorner => Behind + Ahead != MyBoardItemSquarePosition.Self;

    /// <summary>
    /// Degrees by which its piece is turned. The straight piece is drawn upright, the corner joins its lower and its right edge.
    /// </summary>
    public double Turn => !IsCorner ? Ahead.Angle - 90 : Ahead == Behind.TurnedLeft ? Ahead.Angle : Behind.Angle;

    /// <summary>Degrees by which its arrow is turned, which is drawn to the right.</summary>
    public double ArrowTurn => Ahead.Angle;

    /// <summary>Degrees by which the mouth of its portal is turned, which is drawn for things that fall.</summary>
    public double PortalTurn => Direction.Angle + 90;

    // Through a portal the belt is seen to run straight on.
    private MyBoardItemSquarePosition Ahead => IsTransporterEnter ? Direction : Next.Position - Position;

    private MyBoardItemSquarePosition Behind => IsTransporterOut ? Direction * -1 : Previous.Position - Position;

    public TransporterObstacleModel(MyBoardItemSquarePosition position, MyBoardItemSquarePosition direction)
    {
        Position = position;
        Direction = direction;
        Next = Previous = this;
    }
}
