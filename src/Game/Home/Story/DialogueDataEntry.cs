namespace Dornapel.Game.Home;

/// <summary>One spoken line, as it stands in a room's <c>story.json</c>.</summary>
public sealed record DialogueDataEntry
{
    /// <summary>The lines of one dialogue are spoken in the order of these.</summary>
    public int No { get; init; } = 1;

    public int Area { get; init; } = 1;
    public CharType CharacterType { get; init; } = CharType.Character;

    /// <summary>The task after which it is spoken; 0 is the room's introduction.</summary>
    public int WhenTask { get; init; }

    public string StoryID { get; init; } = "A1_S1";
    public StoryBoxType StoryBoxType { get; init; }
    public StoryPlay StoryPlay { get; init; }
    public StoryFlow StoryFlow { get; init; }

    /// <summary>The room behind it can't be seen.</summary>
    public bool IsBlackBG { get; init; }

    public string CharacterName { get; init; } = "Baker";
    public CharacterPosition CharacterPosition { get; init; }

    /// <summary>A portrait in <c>art/characters</c>.</summary>
    public string CharacterExpression { get; init; } = "BakerHappy";

    /// <summary>In English. Another language has it under the key "Story/" + this.</summary>
    public string StoryText { get; init; } = "";

    /// <summary>The writers' own notes; the game reads none of the three.</summary>
    public bool IsAnimated { get; init; }

    public string StoryType { get; init; } = "Chat";
    public string CharacterAnimation { get; init; } = "None";
}
