using System.Globalization;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Weeks that start on Monday, in every country.</summary>
public static class TimeUtility
{
    public static int GetWeeekNumber(DateTime day) => ISOWeek.GetWeekOfYear(day);

    public static bool IsInTheSameWeek(DateTime a, DateTime b) =>
        ISOWeek.GetYear(a) == ISOWeek.GetYear(b) && GetWeeekNumber(a) == GetWeeekNumber(b);
}
