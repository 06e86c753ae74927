namespace Dornapel.Game.Home;

/// <summary>A line of dialogue, from a room's <c>story.json</c>.</summary>
public sealed record DialogueDataEntry
{
    /// <summary>The lines of a dialogue are sorted by this number.</summary>
    public int No { get; init; } = 1;

    public int Area { get; init; } = 1;
    public CharType CharacterType { get; init; } = CharType.Character;

    /// <summary>The task after which the line is spoken, or 0 for the room's introduction.</summary>
    public int WhenTask { get; init; }

    public string StoryID { get; init; } = "A1_S1";
    public StoryBoxType StoryBoxType { get; init; }
    public StoryPlay StoryPlay { get; init; }
    public StoryFlow StoryFlow { get; init; }

    /// <summary>Whether the room behind the dialogue is hidden.</summary>
    public bool IsBlackBG { get; init; }

    public string CharacterName { get; init; } = "Baker";
    public CharacterPosition CharacterPosition { get; init; }

    /// <summary>A portrait in <c>art/characters</c>.</summary>
    public string CharacterExpression { get; init; } = "BakerHappy";

    /// <summary>In English. The key of a translation is "Story/" + this text.</summary>
    public string StoryText { get; init; } = "";

    /// <summary>This property and the next two are notes for the writers. The game doesn't read them.</summary>
    public bool IsAnimated { get; init; }

    public string StoryType { get; init; } = "Chat";
    public string CharacterAnimation { get; init; } = "None";
}
