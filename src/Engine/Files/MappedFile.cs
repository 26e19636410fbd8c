using System.Buffers;
using System.IO.MemoryMappedFiles;
using Microsoft.Win32.SafeHandles;

namespace Engine.Files;

/// <summary>Content of a file as if it lay in memory. It outlives the file's name; nobody may write into the file itself.</summary>
internal sealed unsafe class MappedFile<T> : MemoryManager<T> where T : unmanaged
{
    /// <summary>Held, since the content goes with it.</summary>
    private readonly SafeMemoryMappedViewHandle _view;
    private readonly T* _content;
    private readonly int _length;

    public MappedFile(FileStream file, int start)
    {
        using var map = MemoryMappedFile.CreateFromFile(
            file, mapName: null, capacity: 0, MemoryMappedFileAccess.Read, HandleInheritability.None, leaveOpen: true);
        var view = map.CreateViewAccessor(start, 0, MemoryMappedFileAccess.Read);
        _view = view.SafeMemoryMappedViewHandle;
        _content = (T*)(_view.DangerousGetHandle() + (nint)view.PointerOffset);
        _length = (int)(file.Length - start) / sizeof(T);
    }

    public override Span<T> GetSpan() => new(_content, _length);

    public override MemoryHandle Pin(int elementIndex = 0) => new(_content + elementIndex, pinnable: this);

    public override void Unpin() { }

    protected override void Dispose(bool disposing) => _view.Dispose();
}
