namespace Dornapel.Platform.Online;

public enum FilterKind
{
    Equal,
    Greater,
    Less,

    /// <summary>The field is an array that contains the filter's text.</summary>
    Contains,

    /// <summary>The field's text contains the filter's text, in either letter case.</summary>
    Part,
}
