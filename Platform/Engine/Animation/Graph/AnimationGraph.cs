namespace Engine;

/// <summary>
/// Puts jobs between an animator's controller and its bones: a chain of job nodes that ends in the controller node. It
/// runs in each update of the animator, by the animator's clock, from <see cref="Play"/> until <see cref="Destroy"/>.
/// </summary>
public sealed class AnimationGraph(string name, Animator animator)
{
    public string Name { get; } = name;

    /// <summary>The animator's own state machine: its parameters, questions and events go on as without a graph.</summary>
    public AnimationNode ControllerNode { get; } = new();

    /// <summary>The node whose pose the animator shows. Set before the graph plays.</summary>
    public AnimationNode? Output { get; set; }

    public bool IsValid { get; private set; } = true;

    public void Play()
    {
        ObjectDisposedException.ThrowIf(!IsValid, this);
        if (!animator.Graphs.Contains(this))
            animator.Graphs.Add(this);
    }

    /// <summary>Leaves the bones as the controller has posed them.</summary>
    public void Destroy()
    {
        TakeBackJobs();
        animator.Graphs.Remove(this);
        IsValid = false;
    }

    internal void RunJobs() => Output?.Run();

    internal void TakeBackJobs() => Output?.TakeBack();
}

/// <summary>A pose in a graph. This kind is the controller's, which the animator has written when the graph runs.</summary>
public class AnimationNode
{
    internal AnimationNode()
    {
    }

    internal virtual void Run()
    {
    }

    internal virtual void TakeBack()
    {
    }
}
