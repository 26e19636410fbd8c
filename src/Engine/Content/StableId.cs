using System.Security.Cryptography;
using System.Text;

namespace Engine.Content;

/// <summary>Ids made from names: the same name gives the same id in every run and version.</summary>
public static class StableId
{
    public static Guid FromName(string name)
    {
        byte[] bytes = SHA256.HashData(Encoding.UTF8.GetBytes(name))[..16];
        bytes[6] = (byte)((bytes[6] & 0x0F) | 0x80); // the version and variant for ids of one's own making
        bytes[8] = (byte)((bytes[8] & 0x3F) | 0x80);
        return new Guid(bytes, bigEndian: true);
    }
}
