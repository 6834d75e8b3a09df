using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// All colliders of a world in a tree of boxes along the axes, for finding those near a ray or a box. A leaf's box may be
/// larger than its collider, so that the tree stays as it is while the collider moves a little.
/// </summary>
internal sealed class BoundsTree
{
    private const int Root = 0;

    // Siblings stand side by side, so a parent needs one index for both. Slot 1 beside the root stays empty.
    private Node[] _nodes = new Node[64];
    private int _nodeCount = 2;
    private int _freePair;
    private Leaf[] _leaves = new Leaf[32];
    private int _leafCount = 1; // leaf 0 is none
    private int _freeLeaf;

    // No path is longer than the number of pairs, so it never overflows. One search runs at a time.
    private Entry[] _stack = new Entry[32];

    private struct Node
    {
        public Vector3 Min;

        /// <summary>The slot of the first child, or the negative number of a leaf.</summary>
        public int Content;

        public Vector3 Max;
        public int Parent;
    }

    private struct Leaf
    {
        public Collider? Collider;

        /// <summary>Its slot; in a free leaf the next free one.</summary>
        public int Node;
    }

    private struct Entry
    {
        public int Node;
        public float Distance;
    }

    /// <summary>Tests a collider whose box a cast has met.</summary>
    internal interface ICastVisitor
    {
        /// <summary>Boxes that begin beyond the returned distance are passed over from now on.</summary>
        float Visit(Collider collider, float maximum);
    }

    public int Count { get; private set; }

    /// <summary>Gives the number by which the leaf is moved and removed; it is never 0.</summary>
    public int Add(Collider collider, in Bounds bounds)
    {
        int leaf = _freeLeaf;
        if (leaf != 0)
        {
            _freeLeaf = _leaves[leaf].Node;
        }
        else
        {
            if (_leafCount == _leaves.Length)
                Array.Resize(ref _leaves, _leaves.Length * 2);
            leaf = _leafCount++;
        }
        _leaves[leaf].Collider = collider;
        Insert(leaf, bounds.Min, bounds.Max);
        Count++;
        return leaf;
    }

    public void Remove(int leaf)
    {
        TakeOut(leaf);
        _leaves[leaf] = new Leaf { Node = _freeLeaf };
        _freeLeaf = leaf;
        Count--;
    }

    public void Move(int leaf, in Bounds bounds)
    {
        TakeOut(leaf);
        Insert(leaf, bounds.Min, bounds.Max);
    }

    public bool Covers(int leaf, in Bounds bounds)
    {
        ref readonly Node node = ref _nodes[_leaves[leaf].Node];
        return Vector3.LessThanOrEqualAll(node.Min, bounds.Min) && Vector3.LessThanOrEqualAll(bounds.Max, node.Max);
    }

    public bool Overlap(int leafA, int leafB)
    {
        ref readonly Node a = ref _nodes[_leaves[leafA].Node];
        ref readonly Node b = ref _nodes[_leaves[leafB].Node];
        return Vector3.LessThanOrEqualAll(a.Min, b.Max) && Vector3.LessThanOrEqualAll(b.Min, a.Max);
    }

    public Bounds BoundsOf(int leaf)
    {
        ref readonly Node node = ref _nodes[_leaves[leaf].Node];
        return Bounds.FromMinMax(node.Min, node.Max);
    }

    /// <summary>Appends the colliders whose boxes meet a box.</summary>
    public void Overlap(in Bounds bounds, List<Collider> found)
    {
        if (Count == 0)
            return;
        Vector3 min = bounds.Min, max = bounds.Max;
        int depth = 0;
        int index = Root;
        while (true)
        {
            ref readonly Node node = ref _nodes[index];
            if (Vector3.LessThanOrEqualAll(node.Min, max) && Vector3.LessThanOrEqualAll(min, node.Max))
            {
                if (node.Content > 0)
                {
                    _stack[depth++].Node = node.Content + 1;
                    index = node.Content;
                    continue;
                }
                found.Add(_leaves[-node.Content].Collider!);
            }
            if (depth == 0)
                return;
            index = _stack[--depth].Node;
        }
    }

    /// <summary>Visits the colliders whose boxes a ray meets, nearer boxes first.</summary>
    public void Cast<T>(in BoxRay ray, float maximum, ref T visitor) where T : struct, ICastVisitor
    {
        if (Count == 0)
            return;
        Node[] nodes = _nodes;
        int depth = 0;
        int index = Root;
        if (!(ray.Enter(nodes[Root].Min, nodes[Root].Max, maximum) <= maximum))
            return;
        while (true)
        {
            int content = nodes[index].Content;
            if (content > 0)
            {
                ref readonly Node first = ref nodes[content];
                ref readonly Node second = ref nodes[content + 1];
                float toFirst = ray.Enter(first.Min, first.Max, maximum);
                float toSecond = ray.Enter(second.Min, second.Max, maximum);
                bool firstIsNearer = toFirst <= toSecond;
                float far = firstIsNearer ? toSecond : toFirst;
                if (far <= maximum)
                    _stack[depth++] = new Entry { Node = firstIsNearer ? content + 1 : content, Distance = far };
                if ((firstIsNearer ? toFirst : toSecond) <= maximum)
                {
                    index = firstIsNearer ? content : content + 1;
                    continue;
                }
            }
            else
            {
                maximum = visitor.Visit(_leaves[-content].Collider!, maximum);
            }

            do
            {
                if (depth == 0)
                    return;
                depth--;
            }
            while (_stack[depth].Distance > maximum);
            index = _stack[depth].Node;
        }
    }

    private void Insert(int leaf, Vector3 min, Vector3 max)
    {
        if (_nodes[Root].Content == 0)
        {
            Put(Root, min, max, -leaf);
            return;
        }

        int sibling = FindSibling(min, max);
        int pair = TakePair();
        Node old = _nodes[sibling];
        _nodes[pair].Parent = sibling;
        _nodes[pair + 1].Parent = sibling;
        Put(pair, old.Min, old.Max, old.Content);
        Put(pair + 1, min, max, -leaf);
        _nodes[sibling].Content = pair;
        RefitFrom(sibling);
    }

    /// <summary>Goes down where the boxes grow least, to the node that the new leaf will share a parent with.</summary>
    private int FindSibling(Vector3 min, Vector3 max)
    {
        int index = Root;
        while (true)
        {
            ref readonly Node node = ref _nodes[index];
            if (node.Content < 0)
                return index;
            float joined = Area(Vector3.Min(node.Min, min), Vector3.Max(node.Max, max));
            float here = 2 * joined;
            float inherited = 2 * (joined - Area(node.Min, node.Max));
            float first = CostBelow(node.Content, min, max) + inherited;
            float second = CostBelow(node.Content + 1, min, max) + inherited;
            if (here <= first && here <= second)
                return index;
            index = first <= second ? node.Content : node.Content + 1;
        }
    }

    private float CostBelow(int index, Vector3 min, Vector3 max)
    {
        ref readonly Node node = ref _nodes[index];
        float joined = Area(Vector3.Min(node.Min, min), Vector3.Max(node.Max, max));
        return node.Content < 0 ? joined : joined - Area(node.Min, node.Max);
    }

    private void TakeOut(int leaf)
    {
        int index = _leaves[leaf].Node;
        if (index == Root)
        {
            _nodes[Root] = default;
            return;
        }
        int parent = _nodes[index].Parent;
        int pair = index & ~1;
        Node sibling = _nodes[index ^ 1];
        Put(parent, sibling.Min, sibling.Max, sibling.Content);
        _nodes[pair].Content = _freePair;
        _freePair = pair;
        if (parent != Root)
            RefitFrom(_nodes[parent].Parent);
    }

    private int TakePair()
    {
        int pair = _freePair;
        if (pair != 0)
        {
            _freePair = _nodes[pair].Content;
            return pair;
        }
        if (_nodeCount + 2 > _nodes.Length)
        {
            Array.Resize(ref _nodes, _nodes.Length * 2);
            Array.Resize(ref _stack, _nodes.Length / 2);
        }
        pair = _nodeCount;
        _nodeCount += 2;
        return pair;
    }

    /// <summary>Writes a node's content to a slot; what points to the content learns its new place.</summary>
    private void Put(int index, Vector3 min, Vector3 max, int content)
    {
        ref Node node = ref _nodes[index];
        node.Min = min;
        node.Max = max;
        node.Content = content;
        if (content < 0)
        {
            _leaves[-content].Node = index;
        }
        else
        {
            _nodes[content].Parent = index;
            _nodes[content + 1].Parent = index;
        }
    }

    private void RefitFrom(int index)
    {
        while (true)
        {
            Rotate(index);
            Refit(index);
            if (index == Root)
                return;
            index = _nodes[index].Parent;
        }
    }

    private void Refit(int index)
    {
        ref Node node = ref _nodes[index];
        ref readonly Node first = ref _nodes[node.Content];
        ref readonly Node second = ref _nodes[node.Content + 1];
        node.Min = Vector3.Min(first.Min, second.Min);
        node.Max = Vector3.Max(first.Max, second.Max);
    }

    /// <summary>Swaps a child with a grandchild on the other side where that makes the boxes smaller.</summary>
    private void Rotate(int index)
    {
        int first = _nodes[index].Content;
        int second = first + 1;
        float best = 0;
        int child = 0, grandchild = 0;
        Consider(first, second);
        Consider(second, first);
        if (child == 0)
            return;

        Node moved = _nodes[child];
        Node raised = _nodes[grandchild];
        int lowered = _nodes[grandchild].Parent;
        Put(child, raised.Min, raised.Max, raised.Content);
        Put(grandchild, moved.Min, moved.Max, moved.Content);
        Refit(lowered);

        void Consider(int candidate, int other)
        {
            int pair = _nodes[other].Content;
            if (pair < 0)
                return;
            float now = Area(_nodes[other].Min, _nodes[other].Max);
            for (int i = 0; i < 2; i++)
            {
                // The candidate takes the place of one grandchild and shares a box with the other.
                ref readonly Node staying = ref _nodes[pair + 1 - i];
                float gain = now - Area(Vector3.Min(_nodes[candidate].Min, staying.Min), Vector3.Max(_nodes[candidate].Max, staying.Max));
                if (gain <= best)
                    continue;
                best = gain;
                child = candidate;
                grandchild = pair + i;
            }
        }
    }

    /// <summary>Half the surface of a box: what a random ray's chance to meet it grows with.</summary>
    private static float Area(Vector3 min, Vector3 max)
    {
        Vector3 size = max - min;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }
}
