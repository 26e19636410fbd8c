using Engine.Loop;
using Engine.Objects;

namespace Engine.Figures;

/// <summary>Moves all animators on once a frame, and puts all models where their objects stand before the frame is drawn.</summary>
public sealed class FigureSteps : IDisposable
{
    private readonly List<Animator> _animators = [], _called = [];
    private readonly List<Model> _models = [];

    private readonly GameLoop _loop = GameLoop.Current;

    public FigureSteps()
    {
        _loop.On(FramePhase.Animators, Animate);
        _loop.On(FramePhase.Revealing, Place);
    }

    internal void Add(Animator animator) => _animators.Add(animator);
    internal void Remove(Animator animator) => _animators.StrikeOff(animator);
    internal void Add(Model model) => _models.Add(model);
    internal void Remove(Model model) => _models.StrikeOff(model);

    /// <summary>What a clip tells may make or remove others meanwhile, so a copy of the list is walked.</summary>
    private void Animate()
    {
        _called.AddRange(_animators);
        foreach (var animator in _called)
            if (animator.Runs) Lifecycle.Guard(animator, static moved => moved.Step());
        _called.Clear();
    }

    /// <summary>It happens anyway in each frame, save for those on a covered stage.</summary>
    public void Place()
    {
        foreach (var model in _models) model.Place();
    }

    public void Dispose()
    {
        _loop.Off(FramePhase.Animators, Animate);
        _loop.Off(FramePhase.Revealing, Place);
    }
}
