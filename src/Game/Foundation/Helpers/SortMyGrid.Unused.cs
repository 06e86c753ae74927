using System.Buffers.Text;

namespace Dornapel.Game.Foundation;

/// <summary>An identifier of 16 bytes, written in 22 characters that a web address may contain.</summary>
public readonly record struct SortMyGrid(Guid Guid)
{
    public static SortMyGrid Empty => default;

    public string Value => Encode(Guid);

    public SortMyGrid(string value) : this(Decode(value))
    {
    }

    public static SortMyGrid NewGuid() => new(Guid.NewGuid());

    public static string Encode(Guid guid) => Base64Url.EncodeToString(guid.ToByteArray());

    /// <summary>Shortens an identifier that is written in one of the long forms.</summary>
    public static string Encode(string guid) => Encode(Guid.Parse(guid));

    public static Guid Decode(string value) => new(Base64Url.DecodeFromChars(value));

    public static implicit operator string(SortMyGrid id) => id.Value;

    public static implicit operator Guid(SortMyGrid id) => id.Guid;

    public static implicit operator SortMyGrid(string value) => new(value);

    public static implicit operator SortMyGrid(Guid guid) => new(guid);

    public override string ToString() => Value;
}
