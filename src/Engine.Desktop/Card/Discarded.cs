using System.Collections.Concurrent;
using Raylib_cs;

namespace Engine.Desktop.Card;

/// <summary>What was forgotten in memory and still lies on the graphics card. Only the thread that draws may free it.</summary>
internal sealed class Discarded
{
    private readonly ConcurrentQueue<uint> _textures = new(), _buffers = new(), _vertexArrays = new();

    public void Texture(uint id) => _textures.Enqueue(id);

    public void Buffer(uint id) => _buffers.Enqueue(id);

    public void VertexArray(uint id) => _vertexArrays.Enqueue(id);

    public void Free()
    {
        while (_textures.TryDequeue(out uint id)) Rlgl.UnloadTexture(id);
        while (_vertexArrays.TryDequeue(out uint id)) Rlgl.UnloadVertexArray(id);
        while (_buffers.TryDequeue(out uint id)) Rlgl.UnloadVertexBuffer(id);
    }
}
