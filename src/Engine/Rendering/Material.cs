using Engine.Content;
using Engine.Values;

namespace Engine.Rendering;

/// <summary>
/// How something is painted: the name of a shader, and its properties by name. Whoever draws obeys those that mean something to it
/// and leaves the rest alone.
/// </summary>
public sealed class Material : Asset
{
    [Authored] private string _shader = "";

    /// <summary>Number properties by name, such as "_Fade".</summary>
    [Authored] private Dictionary<string, float> _numbers = [];

    /// <summary>Such as "_Color". A vector is kept in the same way.</summary>
    [Authored] private Dictionary<string, Colour> _colours = [];

    private bool _isOwn;

    public string Shader => _shader;

    /// <summary>What every painter obeys: multiplied by "_Color", and gone as "_Fade" reaches 1.</summary>
    public Colour Tint
    {
        get
        {
            var colour = _colours.GetValueOrDefault("_Color", Colour.White);
            return colour with { A = colour.A * (1 - Math.Clamp(GetFloat("_Fade"), 0, 1)) };
        }
    }

    /// <summary>A material of its own for somebody who changes properties: this one is shared.</summary>
    public Material Copy() =>
        new() { AssetName = AssetName, _shader = _shader, _numbers = new(_numbers), _colours = new(_colours), _isOwn = true };

    /// <summary>This one if it was copied for somebody, or else a copy.</summary>
    public Material Own() => _isOwn ? this : Copy();

    /// <summary>Whether it says anything about this property.</summary>
    public bool Has(string property) => _numbers.ContainsKey(property) || _colours.ContainsKey(property);

    /// <summary>0 for one that was never set.</summary>
    public float GetFloat(string property) => _numbers.GetValueOrDefault(property);
    public void SetFloat(string property, float value) => _numbers[property] = value;

    public int GetInt(string property) => (int)GetFloat(property);
    public void SetInt(string property, int value) => SetFloat(property, value);

    public Colour GetColour(string property) => _colours.GetValueOrDefault(property);
    public void SetColour(string property, Colour value) => _colours[property] = value;

    public Vector4 GetVector(string property) => GetColour(property).ToVector();
    public void SetVector(string property, Vector4 value) => SetColour(property, new Colour(value.X, value.Y, value.Z, value.W));
}
