namespace Dornapel.Game.Foundation;

/// <summary>Whether a payment was made, and if not, why.</summary>
public readonly record struct MyExchangeResult(bool isValid, ExchangeDataBase ExchangeData, string resultReason = "");
