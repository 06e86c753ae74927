namespace Dornapel.Platform.Online;

public enum FilterKind
{
    Equal,
    Greater,
    Less,
    Contains,

    /// <summary>The field's text has this one in it, in either letter case.</summary>
    Part,
}
