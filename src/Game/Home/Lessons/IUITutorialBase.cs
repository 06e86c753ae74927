using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A lesson of the home: when it is due, its steps, and the mark that it was seen.</summary>
public interface IUITutorialBase
{
    bool CanPlayTutorial();

    /// <summary>Each step is a wait that <paramref name="teacher"/> returns. The player can skip the rest at any step.</summary>
    IEnumerable<Wait> StartTutorialStep(UITutorialController teacher);

    /// <summary>Marks the lesson as seen: after its last step, after a skip, or without playing it.</summary>
    void TuronOffNew();
}
