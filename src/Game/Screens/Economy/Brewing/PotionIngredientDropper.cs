using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;
using Talvik.Common.Tween;

namespace Talvik.Screens.Economy;

/// <summary>Lets icons tumble from the top of an area to its bottom.</summary>
public sealed class PotionIngredientDropper : Behaviour
{
    [Authored(Required = true)] private Image _ingredientPrefab = null!;
    [Authored(Required = true)] private UiRect _dropArea = null!;

    /// <summary>Longest wait in seconds before an icon starts to fall.</summary>
    [Authored(Min = 0)] private float _maxDropDelay;

    /// <summary>Seconds by which a fall may be shorter or longer.</summary>
    [Authored(Min = 0)] private float _dropDurationVariance;

    /// <summary>Degrees that an icon may turn either way while it falls.</summary>
    [Authored(Min = 0)] private float _angleVariance;
    [Authored] private TweenParameters _fallParams = new();

    private readonly Queue<Image> _inactiveIngredients = [];
    private readonly List<Image> _activeIngredients = [];
    private CancellationTokenSource? _cancellationTokenSource;

    /// <param name="callback">Runs when all have landed, and never if the dropper is switched off before.</param>
    public void DropIngredient(Sprite? icon, int quantity, Action? callback) =>
        DropAll(icon, quantity, callback, (_cancellationTokenSource ??= new()).Token).Detach();

    protected override void OnDisabled()
    {
        ThreadingUtils.Stop(ref _cancellationTokenSource);
        foreach (var image in _activeIngredients.ToArray()) PutAway(image);
    }

    private async Task DropAll(Sprite? icon, int quantity, Action? callback, CancellationToken token)
    {
        await Task.WhenAll(Enumerable.Range(0, quantity).Select(_ => Drop(icon, token)));
        if (!token.IsCancellationRequested) callback?.Invoke();
    }

    private async Task Drop(Sprite? icon, CancellationToken token)
    {
        var image = _inactiveIngredients.TryDequeue(out var idle) ? idle : _ingredientPrefab.Copy(_dropArea.Object);
        _activeIngredients.Add(image);
        (image.Sprite, image.Object.Active) = (icon, false);

        var fall = _fallParams.WithDelay(GameRandom.Between(0, _maxDropDelay))
            .WithDuration(_fallParams.Duration + GameRandom.Between(-_dropDurationVariance, _dropDurationVariance));
        float across = GameRandom.Between(0, 1);
        float startAngle = GameRandom.Between(0, 360);
        float turn = GameRandom.Between(-_angleVariance, _angleVariance);
        var rect = (UiRect)image.Transform;
        await TweenUtils.TweenTask(fall, part =>
        {
            image.Object.Active = true;
            rect.AnchorMin = rect.AnchorMax = new Vector2(across, 1 - part);
            rect.LocalEulerAngles = new Vector3(0, 0, startAngle + Math.Clamp(part, 0, 1) * turn);
        }, null, token);

        if (!token.IsCancellationRequested) PutAway(image);
    }

    private void PutAway(Image image)
    {
        image.Object.Active = false;
        _activeIngredients.Remove(image);
        _inactiveIngredients.Enqueue(image);
    }
}
