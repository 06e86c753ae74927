/*
 * Passes lists through JsonSupport inside a private wrapper object, because LoadFromString needs a
 * class with a parameterless constructor.
 */
namespace Dornapel.Game.Foundation;

/// <summary>A list as the JSON object <c>{"Items": […]}</c>.</summary>
public static class JsonHelper
{
    /// <summary>
    /// Empty text or "null" gives a new wrapper, and so an empty list.
    /// </summary>
    public static List<T> FromJson<T>(string json) => JsonSupport.LoadFromString<Wrapper<T>>(json).Items;

    public static string ToJson<T>(List<T> items, bool prettyPrint = false) =>
        JsonSupport.Serialize(new Wrapper<T> { Items = items }, prettyPrint);

    private sealed class Wrapper<T>
    {
        public List<T> Items { get; init; } = [];
    }
}
