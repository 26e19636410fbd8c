using System.Collections;

namespace Engine.Content;

/// <summary>
/// Copies authored values: lists and records become new ones, assets stay shared, and what has a place in the copy is re-pointed to it.
/// </summary>
/// <param name="places">From the originals to their copies.</param>
public sealed class ValueCopy(IReadOnlyDictionary<object, object> places)
{
    /// <summary>Gives all authored fields of one object to another of the same class.</summary>
    public void TakeFields(object from, object to)
    {
        foreach (var field in AuthoredField.Of(from.GetType())) field.Field.SetValue(to, Copy(field.Field.GetValue(from)));
    }

    private object? Copy(object? value)
    {
        if (value is null or string or Asset or Type or Delegate) return value;
        if (places.TryGetValue(value, out object? copied)) return copied;
        var type = value.GetType();
        if (value is Array array)
        {
            var copy = (Array)array.Clone();
            if (!type.GetElementType()!.IsPrimitive)
                for (int i = 0; i < copy.Length; i++) copy.SetValue(Copy(copy.GetValue(i)), i);
            return copy;
        }
        if (value is IDictionary map)
        {
            var copy = (IDictionary)Activator.CreateInstance(type)!;
            foreach (DictionaryEntry entry in map) copy.Add(Copy(entry.Key)!, Copy(entry.Value));
            return copy;
        }
        if (value is IList list)
        {
            var copy = (IList)Activator.CreateInstance(type)!;
            foreach (object? item in list) copy.Add(Copy(item));
            return copy;
        }
        if (value is Objects.SceneObject or Objects.Behaviour or Objects.Transform || AuthoredField.Of(type).Count == 0) return value;
        object record = Activator.CreateInstance(type, nonPublic: true)!;
        TakeFields(value, record);
        return record;
    }
}
