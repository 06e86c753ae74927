using Dornapel.Game.App;

namespace Dornapel.Game.DevTools;

/// <summary>An action of a feature, as a command.</summary>
public sealed class FeatureCheat(TesterAction action) : CheatBase
{
    public TesterAction Action => action;

    public override void Prepare() => argumentDictionary.Clear();

    public override void ApplyCheat() => action.Run();

    public override string GetCheatName() => $"{action.Group}: {action.Name}";
}
