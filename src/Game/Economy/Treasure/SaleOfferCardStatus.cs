/*
 * Tells whether a card's offer can be claimed or must wait for earlier ones.
 */
namespace Dornapel.Game.Economy;

public enum SaleOfferCardStatus
{
    Unlocked = 0,
    Locked = 1,
}
