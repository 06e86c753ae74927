using System.Numerics;
using Dornapel.Game.LevelScreens;

namespace Dornapel.Tests.LevelScreens;

public class GoalFlightTests
{
    // The start handle grows from 1 to 7 squares over a distance of 0 to 10.
    [Theory]
    [InlineData(4, false, 3.4f)]
    [InlineData(12, false, 7)]
    [InlineData(4, true, -3.4f)]
    public void A_flight_swings_wider_over_a_longer_distance_and_downwards_from_the_top_row(float distance, bool isFromTop, float handle)
    {
        var spline = new DropCandyItemTweenSplineCompo { StartHandleAngle = 90 };
        var middle = spline.At(default, new Vector2(distance, 0), square: 1, isFromTop, share: 0.5f);
        var height = -middle.Y;
        // Only the start handle points away from the straight line. Halfway along a Bézier curve, it counts three eighths.
        Assert.Equal(handle * 3 / 8, height, tolerance: 0.001);
    }
}
