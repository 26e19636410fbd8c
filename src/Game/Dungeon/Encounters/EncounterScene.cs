using Engine.Objects;
using Engine.Scenes;

namespace Talvik.Encounters;

/// <summary>A loaded room.</summary>
/// <param name="SceneRoot">The root object that carries the <see cref="EncounterSceneRoot"/>.</param>
public sealed record EncounterScene(Scene Scene, SceneObject SceneRoot);
