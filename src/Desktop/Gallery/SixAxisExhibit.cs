using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input.SixAxis;

namespace PawBrawl.Desktop.Gallery;

/// <summary>A hammer that is swung, and what a pad in its place would feel.</summary>
public sealed class SixAxisExhibit : Exhibit
{
    public override void Show(string name)
    {
        Stand.Build(new(0, 2.2f, 8), new(0, .75f, 0), 26);
        var hammer = new SceneObject("Hammer");
        hammer.Add<MeshRenderer>(r => r.Model = "Weapons/Hammer");
        hammer.Add<Swing>();
        var pad = hammer.Add<VirtualSixAxis>();

        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var desk = World.Assets.Load<SceneObject>("Prototype/SixAxisDesk")!.Copy(canvas.Object, keepName: true);
        desk.Add<Graphs>(graphs => graphs.Pad = pad);
    }

    sealed class Swing : Component
    {
        protected override void OnUpdate()
        {
            var (sin, cos) = MathF.SinCos((float)World.Time * 3);
            Object.Position = new(sin * .5f, .7f + cos * cos * .2f, 0);
            Object.LocalAngles = new(cos * 15, sin * 40, sin * -70);
        }
    }

    /// <summary>The last seconds, the newest at the right.</summary>
    sealed class Graphs : Component
    {
        const int c_Samples = 120;
        const float c_MostGs = 2, c_MostTurns = .7f;

        readonly SixAxisRingBuffer m_Buffer = new(c_Samples);

        public VirtualSixAxis? Pad { get; set; }

        protected override void OnLateUpdate()
        {
            m_Buffer.AddDataPoint(Pad!.GetSixAxisDataPoint());
            var samples = m_Buffer.OrderedData;
            for (int axis = 0; axis < 3; axis++)
            {
                Draw("Acceleration", axis, samples, sample => sample.Acceleration[axis] / c_MostGs);
                Draw("Turning", axis, samples, sample => sample.AngularVelocity[axis] / c_MostTurns);
            }
        }

        void Draw(string graph, int axis, SixAxisDataPoint[] samples, Func<SixAxisDataPoint, float> at)
        {
            var line = Object.Find(graph)!.Find("XYZ"[axis].ToString())!.Get<Polyline>()!;
            var size = new Vector2(line.Area.Width, line.Area.Height);
            line.Points = [.. samples.Select((sample, i) => new Vector2(.5f - i / (c_Samples - 1f), Math.Clamp(at(sample), -1, 1) / 2) * size)];
        }
    }
}
