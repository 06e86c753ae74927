/*
 * Names the pass kinds; None, the default, means nothing chosen yet.
 */
namespace Dornapel.Game.Economy;

public enum VipOfferType
{
    None = 0,
    Daily = 1,
    Weekly = 2,
    Monthly = 3,
}
