namespace Engine.Rendering;

/// <summary>Chance that is the same for the same seed, so that an effect drawn anew in every frame keeps its form.</summary>
public struct Chance(int seed)
{
    private uint _state = (uint)seed * 2654435761 + 0x9E3779B9;

    /// <summary>A random number from 0 up to 1.</summary>
    public float Next()
    {
        _state = _state * 747796405 + 2891336453;
        uint mixed = (_state >> (int)((_state >> 28) + 4) ^ _state) * 277803737;
        return ((mixed >> 22 ^ mixed) >> 8) * (1f / (1 << 24));
    }
}
