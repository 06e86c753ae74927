namespace Dornapel.Platform.Online;

public enum FilterKind
{
    Equal,
    Greater,
    Less,
    Contains,

    /// <summary>The field's text contains this one, in either letter case.</summary>
    Part,
}
