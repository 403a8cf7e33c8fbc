using System.Numerics;

namespace Velmora.Engine;

// Where a node is: y points up, z away from the viewer, angles in degrees against the clock.
public sealed partial class Node
{
    private Vector3 position;
    private Vector3 angles;
    private Vector3 scale = Vector3.One;

    /// <summary>Relative to the parent.</summary>
    public Vector3 Position
    {
        get
        {
            Box.SettleOf(this);
            return position;
        }
        set
        {
            // A place that the layout still has to work out would otherwise be added to this one.
            Box.SettleOf(this);
            if (position == value)
                return;
            var by = value - position;
            position = value;
            Box.NodeMoved(this, by);
            Stage.PlaceChanged(this);
        }
    }

    /// <summary>Turn about x, y and z; flat pictures use z alone.</summary>
    public Vector3 Angles
    {
        get => angles;
        set
        {
            if (angles == value)
                return;
            angles = value;
            Stage.PlaceChanged(this);
        }
    }

    public Vector3 Scale
    {
        get => scale;
        set
        {
            if (scale == value)
                return;
            scale = value;
            Stage.PlaceChanged(this);
        }
    }

    public Vector3 WorldPosition
    {
        get => parent is null ? Position : Vector3.Transform(Position, parent.WorldMatrix);
        set
        {
            Box.SettleOf(this);
            Position = parent is null ? value : Vector3.Transform(value, Inverse(parent.WorldMatrix));
        }
    }

    /// <summary>The product of all scales up to the root; exact unless turned nodes are stretched.</summary>
    public Vector3 WorldScale => parent is null ? scale : parent.WorldScale * scale;

    public Matrix4x4 LocalMatrix
    {
        get
        {
            // Asked for thousands of times a frame, nearly always of nodes that aren't turned.
            var matrix = Matrix4x4.CreateScale(scale);
            if (angles != Vector3.Zero)
                matrix *= Turn(angles);
            matrix.Translation = Position;
            return matrix;
        }
    }

    public Matrix4x4 WorldMatrix => parent is null ? LocalMatrix : LocalMatrix * parent.WorldMatrix;

    private (Vector3 Position, Vector3 Angles, Vector3 Scale) WorldPlace
    {
        get => (WorldPosition, parent is null ? angles : angles + parent.WorldPlace.Angles, WorldScale);
        set
        {
            WorldPosition = value.Position;
            Angles = parent is null ? value.Angles : value.Angles - parent.WorldPlace.Angles;
            var above = parent?.WorldScale ?? Vector3.One;
            Scale = new(Divide(value.Scale.X, above.X), Divide(value.Scale.Y, above.Y), Divide(value.Scale.Z, above.Z));
        }
    }

    private static float Divide(float value, float by) => by == 0 ? value : value / by;

    private static Matrix4x4 Turn(Vector3 degrees) => degrees is { X: 0, Y: 0 }
        ? Matrix4x4.CreateRotationZ(Radians(degrees.Z))
        : Matrix4x4.CreateFromYawPitchRoll(Radians(degrees.Y), Radians(degrees.X), Radians(degrees.Z));

    private static float Radians(float degrees) => degrees * MathF.PI / 180;

    private static Matrix4x4 Inverse(Matrix4x4 matrix) => Matrix4x4.Invert(matrix, out var inverse) ? inverse : Matrix4x4.Identity;
}
