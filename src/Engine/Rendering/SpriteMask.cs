namespace Engine.Rendering;

/// <summary>The grey shapes that all effects are made of, in their order in the texture.</summary>
public enum SpriteMask : byte { Soft, Disc, Ring, Spark, Star, Puff, Slash, Warning, Beam, Note, Plus, Burst, Flame, Shaft, Blob, Full }
