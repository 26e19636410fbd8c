using Engine.Desktop.Card;

namespace Engine.Desktop.Drawing;

/// <summary>A shader that draws the world, and where its lists of values lie.</summary>
internal sealed class WorldShader
{
    private readonly ShaderProgram _program;
    private readonly int _scene, _figure, _lamps;

    public WorldShader(ShaderProgram program)
    {
        _program = program;
        (_scene, _figure, _lamps) = (program.Find("uScene"), program.Find("uFigure"), program.Find("uLamps"));
        program.Use();
        ShaderProgram.Set(program.Find("uShadowMap"), ShadowMap.Slot);
    }

    /// <summary>Both lists stay with the shader until they are replaced.</summary>
    public void Use(in SceneValues scene, ReadOnlySpan<Vector4> lamps)
    {
        _program.Use();
        ShaderProgram.Set(_scene, scene.AsVectors());
        if (_lamps >= 0) ShaderProgram.Set(_lamps, lamps);
    }

    public void SetFigure(ReadOnlySpan<Vector4> values) => ShaderProgram.Set(_figure, values);
}
