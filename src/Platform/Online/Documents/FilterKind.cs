namespace Dornapel.Platform.Online;

public enum FilterKind
{
    Equal,
    Greater,
    Less,
    Contains,
}
