namespace Dornapel.Game.Board;

/// <summary>One square of a conveyor belt, and how it is drawn. Only what lies on the belt moves.</summary>
public sealed class TransporterObstacleModel
{
    public MyBoardItemSquarePosition Position { get; }

    /// <summary>The step to the square ahead.</summary>
    public MyBoardItemSquarePosition Direction { get; }

    /// <summary>The square that the load moves to: beside this one, or beyond a portal.</summary>
    public TransporterObstacleModel Next { get; internal set; }

    public TransporterObstacleModel Previous { get; internal set; }

    /// <summary>Whether the load leaves through a portal at the end of this square.</summary>
    public bool IsTransporterEnter { get; internal set; }

    /// <summary>Whether the load enters through a portal at the start of this square.</summary>
    public bool IsTransporterOut => Previous.IsTransporterEnter;

    public bool IsCorner => Ahead != Behind * -1;

    /// <summary>
    /// The angle of its picture, in degrees. The straight piece is drawn upright, and the corner joins its lower and its right edge.
    /// </summary>
    public double Turn
    {
        get
        {
            if (!IsCorner) return Ahead.Angle - 90;
            var directionOfRightEdge = Ahead == Behind.TurnedLeft ? Ahead : Behind;
            return directionOfRightEdge.Angle;
        }
    }

    /// <summary>The angle of its arrow, in degrees. The arrow is drawn to the right.</summary>
    public double ArrowTurn => Ahead.Angle;

    /// <summary>The angle of its portal's mouth, in degrees. The mouth is drawn for a load that moves down.</summary>
    public double PortalTurn => Direction.Angle + 90;

    // At a portal, the belt is drawn as if it ran straight on.
    private MyBoardItemSquarePosition Ahead => IsTransporterEnter ? Direction : Next.Position - Position;

    private MyBoardItemSquarePosition Behind => IsTransporterOut ? Direction * -1 : Previous.Position - Position;

    public TransporterObstacleModel(MyBoardItemSquarePosition position, MyBoardItemSquarePosition direction)
    {
        Position = position;
        Direction = direction;
        Next = this;
        Previous = this;
    }
}
