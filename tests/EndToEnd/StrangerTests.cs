namespace PawBrawl.EndToEnd;

/// <summary>One of a party has a changed game.</summary>
public sealed class StrangerTests : FriendsTests
{
    [Fact]
    public void Nobody_leads_a_party_but_its_leader_or_poses_as_another()
    {
        var (ada, ben, mal) = (Start(), Start(), Start());
        Gather(isPrivate: false, ada, ben, mal);
        string adasName = ada.Call<string>("Name");
        mal.Call("Usurp", "nowhere@WestEurope");
        ben.Call("Play", "wait 120");
        Until(() => !ben.Call<bool>("IsPlaying"));
        Assert.Equal([(3, adasName, "", 0), (3, adasName, "", 0)], new[] { ada, ben }.Select(friend => (Members(friend), friend.Call<string>("Leader"), Room(friend), friend.Call<int>("Seats"))));

        // The party's session knows whose ticket he came with.
        mal.Call("Pose", ada.Call<string>("Id"));
        Until(() => Members(ada) == 2 && Members(ben) == 2 && Members(mal) == 0);
        Assert.Equal(adasName, ben.Call<string>("Leader"));
    }
}
