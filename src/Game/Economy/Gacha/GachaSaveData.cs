namespace Talvik.Gacha;

public sealed class GachaSaveData
{
    /// <summary>When the free container can be opened again.</summary>
    public DateTime FreeRechargeTime;
}
