/*
 * Compiles one pass of a shader under one set of keywords into an OpenGL program and feeds that
 * program its values at each draw. Compile builds the text of both stages, and only a program that
 * links reaches the constructor, which lists its active uniforms and reads their defaults. Use
 * then makes the program current, looks up a value for each uniform and either binds a texture or
 * sends numbers. Each Uniform remembers what it last sent, so unchanged numbers are not sent
 * again.
 */
using Silk.NET.OpenGL;

namespace Vantor.Drawing;

/// <summary>One variant of one pass, compiled.</summary>
sealed unsafe class ShaderProgram
{
    readonly Gpu _Gpu;
    readonly uint _Handle;
    readonly List<Uniform> _Uniforms = [];
    readonly int _World;

    ShaderProgram(Gpu gpu, uint handle)
    {
        _Gpu = gpu;
        _Handle = handle;
        var gl = gpu.Gl;
        // The program must be current before the loop, because Uniform1 writes to the program in
        // use.
        gpu.Use(handle);
        _World = gl.GetUniformLocation(handle, "_World");

        int count = gl.GetProgram(handle, ProgramPropertyARB.ActiveUniforms);
        int units = 0;
        for (uint i = 0; i < count; i++)
        {
            // OpenGL reports an array as "name[0]"; without the suffix the name matches the ids
            // under which values are set.
            string name = gl.GetActiveUniform(handle, i, out int size, out var type).Replace("[0]", "");
            var uniform = new Uniform(name, gl.GetUniformLocation(handle, name), type, size);
            // A uniform without a location, such as a member of a uniform block, cannot be set
            // this way. The world matrix is left out because Use sends it at every draw.
            if (uniform.Location < 0 || uniform.Location == _World)
                continue;
            if (uniform.Initial.Texture is null)
                uniform.ReadInitial(gl, handle);
            else
            {
                // Each sampler keeps its texture unit for the life of the program, so a draw only
                // has to change which texture is bound there.
                uniform.Unit = units++;
                gl.Uniform1(uniform.Location, uniform.Unit);
            }

            _Uniforms.Add(uniform);
        }
    }

    /// <summary>Null, with one line in the log, when the text does not compile.</summary>
    public static ShaderProgram? Compile(Gpu gpu, ShaderSource source, ShaderPass pass, uint keywords)
    {
        var gl = gpu.Gl;
        // Bit i of the mask stands for source.Keywords[i], the numbering that Shader.GetProgram
        // uses: mask 5 defines the first and third keywords.
        var defines = source.Keywords.Where((_, i) => (keywords & 1u << i) != 0).Append("PASS_" + pass.Name.ToUpperInvariant());
        string head = "#version 330 core\n" + string.Concat(defines.Select(name => $"#define {name}\n"));
        // A shadow pass that does not clip only needs depth, which is written without any fragment
        // code.
        string fragment = pass is { Name: ShaderPass.Shadow, Clips: false } ? "void main() { }\n" : source.Text;

        gpu.ProgramsCompiled++;
        uint program = gl.CreateProgram();
        // The head adds no offset to reported lines, since source.Text starts with its own
        // "#line". If the vertex stage fails, the fragment stage is not compiled.
        string? complaint = Attach(ShaderType.VertexShader, $"{head}#define VERTEX\n#define varying out\n{source.Text}")
            ?? Attach(ShaderType.FragmentShader, $"{head}#define FRAGMENT\n#define varying in\n{fragment}");
        if (complaint is null)
        {
            gl.LinkProgram(program);
            if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0)
                return new ShaderProgram(gpu, program);
            complaint = gl.GetProgramInfoLog(program);
        }

        gl.DeleteProgram(program);
        Log.Once(LogLevel.Error, source.Explain(complaint));
        return null;

        string? Attach(ShaderType type, string text)
        {
            uint stage = gl.CreateShader(type);
            gl.ShaderSource(stage, text);
            gl.CompileShader(stage);
            string? log = gl.GetShader(stage, ShaderParameterName.CompileStatus) == 0 ? gl.GetShaderInfoLog(stage) : null;
            gl.AttachShader(program, stage);
            // An attached stage is only marked for deletion here and goes when the program does.
            gl.DeleteShader(stage);
            return log;
        }
    }

    public void Discard() => _Gpu.Discard(GpuObject.Program, _Handle);

    /// <summary>
    /// The world matrix is sent untransposed: OpenGL reads the rows of Matrix4x4 as columns, so
    /// shaders multiply the matrix by a column vector.
    /// </summary>
    public void Use(Matrix4x4 world, ShaderValues? renderer, Material material, ShaderValues globals, RenderTarget? target)
    {
        _Gpu.Use(_Handle);
        if (_World >= 0)
            _Gpu.Gl.UniformMatrix4(_World, 1, false, (float*)&world);

        foreach (var uniform in _Uniforms)
        {
            // The first source that has the value wins: renderer, material, globals, then the
            // shader's default.
            var value = renderer?.Find(uniform.Id) ?? material.Find(uniform.Id) ?? globals.Find(uniform.Id) ?? uniform.Initial;
            if (uniform.Initial.Texture is { } fallback)
            {
                var texture = value.Texture ?? fallback;
                if (texture == target?.Texture || texture == target?.Depth)
                {
                    // Software rendering tolerates this; a real card shows garbage.
                    Log.Once(LogLevel.Error, $"Material '{material.Name}' reads its own target '{target.Name}' as '{uniform.Id}'.");
                    texture = fallback;
                }

                _Gpu.Bind(uniform.Unit, texture.Target, texture.Upload(_Gpu));
            }
            else
                uniform.Send(_Gpu.Gl, value);
        }
    }

    sealed class Uniform(ShaderId id, int location, UniformType type, int size)
    {
        (ShaderValue? Value, int Version) _Held;

        public ShaderId Id => id;
        public int Location => location;
        public int Unit { get; set; }

        /// <summary>The default value from the shader's text, for when nothing sets one.</summary>
        public ShaderValue Initial { get; } = new()
        {
            Texture = type switch
            {
                UniformType.Sampler2D => Texture.White,
                UniformType.Sampler3D => Texture.WhiteBlock,
                UniformType.Sampler2DShadow => Texture.NoShadow,
                _ => null,
            },
        };

        int Width => type switch
        {
            UniformType.FloatVec2 => 2,
            UniformType.FloatVec3 => 3,
            UniformType.FloatVec4 => 4,
            UniformType.FloatMat4 => 16,
            _ => 1,
        };

        public void ReadInitial(GL gl, uint program)
        {
            // At least 16 numbers leave room for types that Width counts as 1 but that return
            // more, such as a 3 x 3 matrix with nine.
            var numbers = new float[Math.Max(16, Width * size)];
            gl.GetUniform(program, location, numbers.AsSpan());
            Initial.Write(numbers);
        }

        public void Send(GL gl, ShaderValue value)
        {
            // OpenGL keeps uniform values with the program, so the same value at the same version
            // is still in place even if other programs ran in between.
            if (_Held.Value == value && _Held.Version == value.Version)
                return;
            _Held = (value, value.Version);

            // Counts whole array elements. For a vec4 array of 8, 12 numbers send 3 elements and
            // 40 numbers are cut from 10 to 8; elements beyond the count keep what they held.
            uint count = (uint)Math.Clamp(value.Count / Width, 1, size);
            fixed (float* numbers = value.Numbers)
            {
                switch (type)
                {
                    case UniformType.Float: gl.Uniform1(location, count, numbers); break;
                    case UniformType.FloatVec2: gl.Uniform2(location, count, numbers); break;
                    case UniformType.FloatVec3: gl.Uniform3(location, count, numbers); break;
                    case UniformType.FloatVec4: gl.Uniform4(location, count, numbers); break;
                    case UniformType.FloatMat4: gl.UniformMatrix4(location, count, false, numbers); break;
                    case UniformType.Int or UniformType.Bool: gl.Uniform1(location, (int)numbers[0]); break;
                    default: Log.Once(LogLevel.Error, $"Shader value '{id}' cannot be set: its type {type} is not supported."); break;
                }
            }
        }
    }
}
