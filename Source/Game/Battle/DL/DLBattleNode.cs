using Engine;

namespace Game.DL;

/// <summary>A link in the chain of a lane, or a team's base. Any of its references may be unset.</summary>
public sealed class DLBattleNode : SceneComponent
{
    public DLBattleNode? next;
    public DLTowerNode? tower;
    public DLRoadwayNode? roadway;
    public DLCheckNode? check;

    /// <returns>Always true.</returns>
    public bool MakeNexus(DLBattleModeConfigMakeContext context, int index)
    {
        context.AddNexus(index, this);
        return true;
    }

    /// <summary>Adds the chain from here to its end, or up to the first node that comes again.</summary>
    /// <returns>Always true.</returns>
    public bool MakeLanes(DLBattleModeConfigMakeContext context, int index)
    {
        var visited = new HashSet<DLBattleNode>();
        var chain = new Queue<DLBattleNode>();
        for (DLBattleNode? node = this; node != null; node = node.next)
        {
            if (!visited.Add(node))
            {
                Log.Error($"Loop Node Detected:{node}", node);
                break;
            }
            chain.Enqueue(node);
        }
        foreach (DLBattleNode node in chain)
            context.AddLanes(index, node);
        return true;
    }

    /// <summary>Indices into the config's towers, roadways and checks; -1 for none.</summary>
    public struct Node
    {
        public int tower;
        public int roadway;
        public int check;
    }

    public struct Lane
    {
        public Node[] nodes;
    }
}
