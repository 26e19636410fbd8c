using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Inventory;
using Talvik.Rewards;

namespace Talvik.Presentation.Props;

/// <summary>Dresses a reward's backpack: the reward's icon, and the decoration of its rarity.</summary>
public sealed class BackpackItemVisuals : Behaviour
{
    [Authored] private Item? _rewardItem;

    /// <summary>All show the reward's icon.</summary>
    [Authored] private Image[] _spriteRenderers = [];

    /// <summary>One group for each rarity, in their order. The last also serves all higher ones.</summary>
    [Authored] private RarityObjects[] _rarityObjects = [];

    [Authored(Required = true)] private RewardIconAssets _rewardIconAssets = null!;

    public Item? RewardItem
    {
        get => _rewardItem;
        set
        {
            _rewardItem = value;
            Show();
        }
    }

    protected override void OnStarted() => Show();

    private void Show()
    {
        if (_rewardItem == null) return;
        foreach (var image in _spriteRenderers) image.Sprite = _rewardItem.GetIcon(_rewardIconAssets);
        int shown = Math.Clamp(_rewardItem.GetRarity(_rewardIconAssets)?.Order ?? 0, 0, Math.Max(0, _rarityObjects.Length - 1));
        for (int i = 0; i < _rarityObjects.Length; i++)
            foreach (var part in _rarityObjects[i].Objects) part.Active = i == shown;
    }

    public sealed class RarityObjects
    {
        public SceneObject[] Objects = [];
    }
}
