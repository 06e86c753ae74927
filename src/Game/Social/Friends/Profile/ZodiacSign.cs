namespace Dornapel.Game.Social.Friends;

/// <summary>A player's zodiac sign, stored by number.</summary>
public enum ZodiacSign
{
    NotSpecified,
    Aquarius,
    Aries,
    Cancer,
    Capricorn,
    Gemini,
    Leo,
    Libra,
    Pisces,
    Sagittarius,
    Scorpio,
    Taurus,
    Virgo,
}
