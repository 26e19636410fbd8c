/*
 * Pins down the binary, text and time forms of Ulid and the conversions of the analytics code that
 * uses them. The expected values are fixed literals, so a change to byte order, alphabet or hash
 * shows up here even if reading and writing still agree with each other.
 */
using Talvik.Analytics;
using Talvik.Common.Data;

namespace Game.Tests.Platform;

public class UlidTests
{
    [Fact]
    public void A_timestamp_keeps_its_low_six_bytes()
    {
        // The number has seven bytes. The top one, 0x7F, is dropped, and the rest are stored
        // highest first, so index 0 holds 1 and index 5 holds 6.
        var time = new UlidTimestampHelper(0x7F_0102_0304_0506);
        Assert.Equal((1, 6, 0x0102_0304_0506), (time[0], time[5], new Ulid(time, new byte[10]).TimeStamp));
    }

    [Fact]
    public void Values_go_to_text_and_back_the_same_everywhere() =>
        Assert.Equal(("1.5", 1.5f),
            (AnalyticsUtils.ConvertDataToString(1.5f, typeof(float)), AnalyticsUtils.ConvertStringToData<float>("1.5")));

    [Fact]
    public void Ids_made_at_once_by_many_all_differ_and_sort_by_their_making()
    {
        var made = new Ulid[4][];
        Parallel.For(0, made.Length, maker => made[maker] = [.. Enumerable.Range(0, 5000).Select(_ => Ulid.NewUlid())]);
        Assert.Equal(20000, made.SelectMany(ids => ids).Distinct().Count());
        foreach (var ids in made)
        {
            Assert.Equal(ids.Order(), ids);
            // Text has to sort like the values, by plain character codes. Order is compared within
            // one maker's run, since the four runs overlap in time.
            Assert.Equal(ids.Select(id => id.ToString()).Order(StringComparer.Ordinal), ids.Select(id => id.ToString()));
        }
    }

    [Fact]
    public void An_id_tells_when_it_was_made()
    {
        // Ten characters hold the time and sixteen the other ten bytes. The last two bytes, 1 and
        // 255, make 511, which is 15 * 32 + 31 and so ends in F and Z.
        var id = new Ulid(1_469_918_176_385, [0, 0, 0, 0, 0, 0, 0, 0, 1, 255]);
        Assert.Equal("01ARYZ6S4100000000000000FZ", id.ToString());
        Assert.Equal(new DateTime(2016, 7, 30, 22, 36, 16, 385),
            AnalyticsULID.ULIDTimestamp(new AnalyticsID(id.ToString(), UserReturningState.New)));
        Assert.Equal(default, AnalyticsULID.ULIDTimestamp(new AnalyticsID("somebody", UserReturningState.New)));
    }

    /// <summary>
    /// 26 characters carry 130 bits for a value of 128, so the top two bits of the first are
    /// ignored and 8 reads as 0. Lower case is accepted; a U, a wrong length and null are refused.
    /// </summary>
    [Theory]
    [InlineData("7ZZZZZZZZZZZZZZZZZZZZZZZZZ", "7ZZZZZZZZZZZZZZZZZZZZZZZZZ")]
    [InlineData("01aryz6s4100000000000000fz", "01ARYZ6S4100000000000000FZ")]
    [InlineData("81ARYZ6S4100000000000000FZ", "01ARYZ6S4100000000000000FZ")]
    [InlineData("01ARYZ6S410000000000000UFZ", null)]
    [InlineData("01ARYZ6S410000000000000FZ", null)]
    [InlineData("01ARYZ6S4100000000000000FZ0", null)]
    [InlineData(null, null)]
    public void Texts_are_read_forgivingly_where_it_is_safe(string? text, string? read)
    {
        Assert.Equal(read != null, Ulid.TryParse(text, out var id));
        if (read != null) Assert.Equal(read, id.ToString());
        Assert.Equal(id, new Ulid(id.ToByteArray()));
    }

    [Fact]
    public void The_hash_of_the_first_id_is_known() => Assert.Equal(1874136184, default(Ulid).GetHashCode());
}
