/*
 * Draws batches of textured quads with OpenGL ES 2 and manages the textures they use. Open must
 * come first, with a GL context current: it loads the entry points into gl and sets up state,
 * which the functions here share, and the texture and drawing methods return early unless state is
 * open. DrawFrame and ScaleTexture both end in DrawBatches, which uploads the vertices, picks a
 * shader program by the number of clips and issues the draw calls. Pictures are bound to texture
 * unit 0 and glyph pages are drawn from unit 1. Offscreen work goes through Target, which
 * afterwards returns to the framebuffer named in state.frame.
 */
#include "Engine/Render/Device.h"

#define SDL_USE_BUILTIN_OPENGL_DEFINITIONS
#include <SDL.h>
#include <SDL_opengles2.h>

#include <cstddef>
#include <cstring>
#include <string>
#include <vector>

#include "Engine/Base/Report.h"

namespace Engine {
namespace {

// clang-format off
#define GL_FUNCTIONS(X)                                                                                              \
  X(ActiveTexture) X(AttachShader) X(BindAttribLocation) X(BindBuffer) X(BindFramebuffer) X(BindTexture)             \
  X(BlendFunc) X(BufferData) X(CheckFramebufferStatus) X(Clear) X(ClearColor) X(CompileShader) X(CreateProgram)      \
  X(CreateShader) X(DeleteBuffers) X(DeleteFramebuffers) X(DeleteProgram) X(DeleteShader) X(DeleteTextures)          \
  X(Disable) X(DrawElements) X(Enable) X(EnableVertexAttribArray) X(FramebufferTexture2D) X(GenBuffers)              \
  X(GenFramebuffers) X(GenTextures) X(GenerateMipmap) X(GetProgramInfoLog) X(GetProgramiv) X(GetShaderInfoLog)       \
  X(GetShaderiv) X(GetString) X(GetUniformLocation) X(LinkProgram) X(PixelStorei) X(ReadPixels) X(ShaderSource)      \
  X(TexImage2D) X(TexParameteri) X(TexSubImage2D) X(Uniform1i) X(Uniform3fv) X(Uniform4f) X(UseProgram)              \
  X(VertexAttribPointer) X(Viewport)
// clang-format on

struct Functions {
// The type comes from the GL header's own declaration, so each pointer matches its function's
// signature. It is null until Open has run.
#define DECLARE(name) decltype(&::gl##name) name = nullptr;
  GL_FUNCTIONS(DECLARE)
#undef DECLARE
} gl;

// Four vertices a quad make 65536, so the last quad uses the indices 65532 to 65535.
constexpr std::uint32_t kQuadsPerDraw = 16384;  // what 16-bit indices reach

// These numbers are the attribute locations themselves. ProgramFor binds them in each program, so
// that PointAt needs no lookup and its pointers stay valid when the program changes.
enum Attribute : GLuint { kPosition, kUv, kColor, kEffect };

// CLIPS comes from the line that Compile puts in front. Each vClip is the vertex's position in
// that clip's own pixels, which the fragment shader compares with the clip's box.
constexpr const char* kVertexShader = R"(
attribute vec2 position;
attribute vec2 uv;
attribute vec4 color;
attribute vec4 effect;
uniform vec4 view;
varying vec2 vUv;
varying vec4 vColor;
varying vec4 vEffect;
#if CLIPS > 0
uniform vec3 clips[CLIPS * 2];  // rows of the placement
varying vec2 vClip[CLIPS];
#endif
void main() {
  gl_Position = vec4(position * view.xy + view.zw, 0.0, 1.0);
  vUv = uv;
  vColor = color;
  vEffect = effect;
#if CLIPS > 0
  for (int i = 0; i < CLIPS; ++i)
    vClip[i] = vec2(dot(clips[i * 2], vec3(position, 1.0)), dot(clips[i * 2 + 1], vec3(position, 1.0)));
#endif
}
)";

// Colours are multiplied by alpha throughout, which is why white is vec3(texel.a) and a clip
// scales all four channels. Lowering only alpha by vEffect.z makes the pixel add to what is behind
// it, given the blending set in DrawBatches. The function inside measures the distance to a
// rounded box and fades over one pixel: 0.5 on the edge, 1 from half a pixel within. The bias of
// -0.6 picks a sharper mipmap level.
constexpr const char* kFragmentShader = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D picture;
uniform sampler2D glyphs;
varying vec2 vUv;
varying vec4 vColor;
varying vec4 vEffect;
#if CLIPS > 0
uniform vec3 boxes[CLIPS];  // half width, half height, radius
varying vec2 vClip[CLIPS];
float inside(vec2 point, vec3 box) {
  vec2 beyond = abs(point) - box.xy + box.z;
  float distance = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - box.z;
  return clamp(0.5 - distance, 0.0, 1.0);
}
#endif
void main() {
  vec4 texel = texture2D(picture, vUv, -0.6);
  if (vEffect.w > 0.5) texel = vec4(texture2D(glyphs, vUv).a);
  texel.rgb = mix(vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114))), texel.rgb, vEffect.x);
  texel.rgb = mix(texel.rgb, vec3(texel.a), vEffect.y);
  texel *= vColor;
  texel.a *= 1.0 - vEffect.z;
#if CLIPS > 0
  for (int i = 0; i < CLIPS; ++i) texel *= inside(vClip[i], boxes[i]);
#endif
  gl_FragColor = texel;
}
)";

// An id of 0 means not built yet. A location of -1 is one that GL ignores when it is set, as for
// clips and boxes in the program without clips.
struct Program {
  GLuint id = 0;
  GLint view = -1, clips = -1, boxes = -1;
};

struct State {
  bool open = false, mipmapsAnySize = false;
  std::uint32_t changes = 0;
  // The index is the number of clips, from 0 to kMost; ProgramFor fills an entry when it is first
  // asked for.
  std::array<Program, ClipSet::kMost + 1> programs;
  GLuint vertices = 0, indices = 0;
  GLuint frame = 0, framePicture = 0;  // 0: the window
} state;

// A failure is reported but the shader is returned all the same, so the link in ProgramFor then
// fails and is reported as well.
GLuint Compile(GLenum kind, const char* source, int clips) {
  const GLuint shader = gl.CreateShader(kind);
  const std::string head = "#define CLIPS " + std::to_string(clips) + "\n";
  // GL joins the two strings, so CLIPS is defined before the source tests it.
  const char* parts[] = {head.c_str(), source};
  gl.ShaderSource(shader, 2, parts, nullptr);
  gl.CompileShader(shader);
  GLint good = 0;
  gl.GetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (!good) {
    char log[1024] = {};
    gl.GetShaderInfoLog(shader, sizeof log, nullptr, log);
    ReportError(std::string("A shader does not compile: ") + log);
  }
  return shader;
}

// Expects clips from 0 to ClipSet::kMost. The reference points into state, so DrawBatches can
// compare programs by address. A program that failed to link keeps its id and is therefore not
// built and reported again with each frame.
const Program& ProgramFor(int clips) {
  Program& program = state.programs[std::size_t(clips)];
  if (program.id) return program;
  program.id = gl.CreateProgram();
  const GLuint vertex = Compile(GL_VERTEX_SHADER, kVertexShader, clips);
  const GLuint fragment = Compile(GL_FRAGMENT_SHADER, kFragmentShader, clips);
  gl.AttachShader(program.id, vertex);
  gl.AttachShader(program.id, fragment);
  // Locations take effect at the next link, so these calls have to precede LinkProgram.
  gl.BindAttribLocation(program.id, kPosition, "position");
  gl.BindAttribLocation(program.id, kUv, "uv");
  gl.BindAttribLocation(program.id, kColor, "color");
  gl.BindAttribLocation(program.id, kEffect, "effect");
  gl.LinkProgram(program.id);
  // GL only marks an attached shader for deletion; it goes together with the program.
  gl.DeleteShader(vertex);
  gl.DeleteShader(fragment);
  GLint good = 0;
  gl.GetProgramiv(program.id, GL_LINK_STATUS, &good);
  if (!good) {
    char log[1024] = {};
    gl.GetProgramInfoLog(program.id, sizeof log, nullptr, log);
    ReportError(std::string("A shader does not link: ") + log);
  }
  program.view = gl.GetUniformLocation(program.id, "view");
  program.clips = gl.GetUniformLocation(program.id, "clips");
  program.boxes = gl.GetUniformLocation(program.id, "boxes");
  // Uniforms are set on the program in use. The texture units never change, so once is enough.
  gl.UseProgram(program.id);
  gl.Uniform1i(gl.GetUniformLocation(program.id, "picture"), 0);
  gl.Uniform1i(gl.GetUniformLocation(program.id, "glyphs"), 1);
  return program;
}

// Leaves the new texture bound to unit 0, where the callers upload its content straight away.
// Clamping matters beyond looks: plain ES 2 can't sample sizes that are no power of two with
// repeating coordinates.
GLuint NewTexture(GLint smallFilter) {
  GLuint id = 0;
  gl.GenTextures(1, &id);
  gl.ActiveTexture(GL_TEXTURE0);
  gl.BindTexture(GL_TEXTURE_2D, id);
  gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smallFilter);
  gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  return id;
}

// Drawing goes into the texture while this lives.
class Target {
 public:
  explicit Target(GLuint texture) {
    gl.GenFramebuffers(1, &_id);
    gl.BindFramebuffer(GL_FRAMEBUFFER, _id);
    gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (gl.CheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
      ReportError("A texture can't be drawn into");
    }
  }
  ~Target() {
    // Goes back to the kept frame or, with 0, to the window, so a Target may be used between
    // frames without redirecting them.
    gl.BindFramebuffer(GL_FRAMEBUFFER, state.frame);
    gl.DeleteFramebuffers(1, &_id);
  }
  // A copy would delete the same framebuffer twice.
  Target(const Target&) = delete;
  Target& operator=(const Target&) = delete;

 private:
  GLuint _id = 0;
};

// Sets where the attributes are read from, as a byte offset into the buffer bound to
// GL_ARRAY_BUFFER at this moment; DrawBatches binds it beforehand.
void PointAt(std::size_t offset) {
  const auto attribute = [offset](GLuint index, GLint size, GLenum type, std::size_t member) {
    // Whatever is no float is normalized, so the bytes 0 to 255 reach the shader as 0 to 1.
    gl.VertexAttribPointer(index, size, type, type != GL_FLOAT, sizeof(Vertex), reinterpret_cast<const void*>(offset + member));
  };
  attribute(kPosition, 2, GL_FLOAT, offsetof(Vertex, x));
  attribute(kUv, 2, GL_FLOAT, offsetof(Vertex, u));
  attribute(kColor, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
  attribute(kEffect, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, effect));
}

// The program must be in use already. Each clip takes two rows, (a, c, tx) and (b, d, ty), so that
// the dot product with (x, y, 1) gives one coordinate. Only the first set.count entries are filled
// and sent.
void SetClips(const Program& program, const ClipSet& set) {
  std::array<float, ClipSet::kMost * 6> rows;
  std::array<float, ClipSet::kMost * 3> boxes;
  for (int i = 0; i < set.count; ++i) {
    const auto& [m, half, radius] = set.clips[std::size_t(i)];
    std::ranges::copy(std::array{m.a, m.c, m.tx, m.b, m.d, m.ty}, rows.begin() + i * 6);
    std::ranges::copy(std::array{half.x, half.y, radius}, boxes.begin() + i * 3);
  }
  gl.Uniform3fv(program.clips, set.count * 2, rows.data());
  gl.Uniform3fv(program.boxes, set.count, boxes.data());
}

// Textures have their top row first, the screen its lowest.
enum class Rows { FromBottom, FromTop };

// Draws into whatever framebuffer is bound. Each batch's clipSet is an index into clipSets, and
// its first and count are in quads, not vertices.
void DrawBatches(int width, int height, Rows rows, std::span<const Vertex> vertices, std::span<const Batch> batches,
                 std::span<const ClipSet> clipSets) {
  gl.Viewport(0, 0, width, height);
  gl.Enable(GL_BLEND);
  // Fits colours already multiplied by alpha: a pixel with alpha 1 replaces what is behind it, one
  // with alpha 0 is added to it.
  gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  gl.BindBuffer(GL_ARRAY_BUFFER, state.vertices);
  gl.BufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
  gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, state.indices);
  for (const GLuint attribute : {kPosition, kUv, kColor, kEffect}) gl.EnableVertexAttribArray(attribute);

  // From the bottom, y = 0 maps to -1 and y = height to 1; from the top it is the other way round.
  const float up = rows == Rows::FromBottom ? 1 : -1;
  const Program* program = nullptr;
  // Start values that no real batch has, so the first batch sets everything. Bindings left by
  // earlier calls are not relied on.
  std::uint32_t clipSet = ~0u, base = ~0u;
  unsigned picture = ~0u, glyphs = ~0u;
  for (const Batch& batch : batches) {
    if (batch.clipSet != clipSet) {
      clipSet = batch.clipSet;
      const ClipSet& set = clipSets[clipSet];
      const Program& wanted = ProgramFor(set.count);
      if (program != &wanted) {
        program = &wanted;
        gl.UseProgram(program->id);
        // Uniforms belong to a program, and the size may differ from the last call, so the view is
        // sent after each switch.
        gl.Uniform4f(program->view, 2 / float(width), up * 2 / float(height), -1, -up);
      }
      if (set.count) SetClips(*program, set);
    }
    if (batch.picture != picture) {
      picture = batch.picture;
      gl.ActiveTexture(GL_TEXTURE0);
      gl.BindTexture(GL_TEXTURE_2D, picture);
    }
    if (batch.glyphs != glyphs) {
      glyphs = batch.glyphs;
      gl.ActiveTexture(GL_TEXTURE1);
      gl.BindTexture(GL_TEXTURE_2D, glyphs);
    }
    // Splits a batch where the 16-bit indices run out. With first 16380 and count 10, the first
    // pass draws 4 quads of block 0; the second starts at 16384, moves the attribute pointers to
    // that block and draws the other 6 from index 0 on.
    for (std::uint32_t done = 0; done < batch.count;) {
      const std::uint32_t first = batch.first + done, block = first / kQuadsPerDraw * kQuadsPerDraw;
      const std::uint32_t count = std::min(batch.count - done, block + kQuadsPerDraw - first);
      if (block != base) {
        base = block;
        PointAt(std::size_t(block) * 4 * sizeof(Vertex));
      }
      gl.DrawElements(GL_TRIANGLES, GLsizei(count * 6), GL_UNSIGNED_SHORT,
                      reinterpret_cast<const void*>(std::size_t(first - block) * 6 * sizeof(GLushort)));
      done += count;
    }
  }
}

}  // namespace

// Any missing function ends it with false, before state is touched. The buffers are made anew each
// time, as the names from an earlier context mean nothing in a new one.
bool Device::Open() {
#define LOAD(name)                                                                  \
  gl.name = reinterpret_cast<decltype(gl.name)>(SDL_GL_GetProcAddress("gl" #name)); \
  if (!gl.name) {                                                                   \
    ReportError("The graphics driver has no gl" #name);                             \
    return false;                                                                   \
  }
  GL_FUNCTIONS(LOAD)
#undef LOAD

  const auto* version = reinterpret_cast<const char*>(gl.GetString(GL_VERSION));
  const auto* extensions = reinterpret_cast<const char*>(gl.GetString(GL_EXTENSIONS));
  state = {};
  state.open = true;
  // Plain ES 2 allows mipmaps only for powers of two; a later version or the extension lifts that.
  // Either string may be null.
  state.mipmapsAnySize = (version && !std::strstr(version, "ES 2")) || (extensions && std::strstr(extensions, "GL_OES_texture_npot"));

  std::vector<GLushort> indices;
  indices.reserve(kQuadsPerDraw * 6);
  for (std::uint32_t quad = 0; quad < kQuadsPerDraw; ++quad) {
    // Quad 1 gives 4, 5, 6, 4, 6, 7: two triangles sharing a diagonal, so the four vertices must
    // go around the quad in order.
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(GLushort(quad * 4 + corner));
  }
  gl.GenBuffers(1, &state.vertices);
  gl.GenBuffers(1, &state.indices);
  gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, state.indices);
  gl.BufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(GLushort)), indices.data(), GL_STATIC_DRAW);
  // Rows are passed without padding. With GL's default of 4, glyph rows whose width is no multiple
  // of 4 would be read askew.
  gl.PixelStorei(GL_UNPACK_ALIGNMENT, 1);
  gl.PixelStorei(GL_PACK_ALIGNMENT, 1);
  return true;
}

// Forgets the GL names without calling GL, so no context is needed any more. Changes starts again
// from 0.
void Device::Close() { state = {}; }

bool Device::IsOpen() { return state.open; }

std::uint32_t Device::Changes() { return state.changes; }

namespace {

// A power of two shares no bit with the number below it: 64 & 63 is 0, but 96 & 95 is 64.
bool MayHaveSmaller(int width, int height) {
  const bool isPowerOfTwo = (width & (width - 1)) == 0 && (height & (height - 1)) == 0;
  return isPowerOfTwo || state.mipmapsAnySize;
}

}  // namespace

unsigned Device::MakeTexture(int width, int height, const std::uint8_t* rgba, bool makesSmaller) {
  if (!state.open || width <= 0 || height <= 0) return 0;
  ++state.changes;
  const bool mipmaps = MayHaveSmaller(width, height);
  // The mipmap filter is chosen even if makesSmaller is false. The caller must then supply each
  // level down to 1 by 1 through SetSmaller, as GL treats a texture with gaps as incomplete and
  // samples it as black.
  const GLuint id = NewTexture(mipmaps ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
  gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
  if (mipmaps && makesSmaller) gl.GenerateMipmap(GL_TEXTURE_2D);
  return id;
}

void Device::SetSmaller(unsigned handle, int level, int width, int height, const std::uint8_t* rgba) {
  if (!state.open || !handle) return;
  gl.ActiveTexture(GL_TEXTURE0);
  gl.BindTexture(GL_TEXTURE_2D, handle);
  gl.TexImage2D(GL_TEXTURE_2D, level, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
}

unsigned Device::MakeGlyphPage(int size) {
  if (!state.open) return 0;
  const GLuint id = NewTexture(GL_LINEAR);
  // One byte a pixel, which the shader reads as alpha. The null pointer only reserves the space;
  // UpdateGlyphPage fills it.
  gl.TexImage2D(GL_TEXTURE_2D, 0, GL_ALPHA, size, size, 0, GL_ALPHA, GL_UNSIGNED_BYTE, nullptr);
  return id;
}

// Replaces height rows from top on, starting at the left edge; alpha must hold width * height
// bytes.
void Device::UpdateGlyphPage(unsigned page, int width, int top, int height, const std::uint8_t* alpha) {
  if (!state.open || !page) return;
  ++state.changes;
  gl.ActiveTexture(GL_TEXTURE1);
  gl.BindTexture(GL_TEXTURE_2D, page);
  gl.TexSubImage2D(GL_TEXTURE_2D, 0, 0, top, width, height, GL_ALPHA, GL_UNSIGNED_BYTE, alpha);
}

void Device::DeleteTexture(unsigned handle) {
  if (state.open && handle) gl.DeleteTextures(1, &handle);
}

// ES 2 can't read a texture directly, so it is attached to a framebuffer first. The rows come in
// the order they were uploaded, and rgba needs width * height * 4 bytes.
void Device::ReadTexture(unsigned handle, int width, int height, std::uint8_t* rgba) {
  if (!state.open || !handle) return;
  const Target target(handle);
  gl.ReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
}

unsigned Device::ScaleTexture(unsigned handle, int width, int height) {
  if (!state.open || !handle) return 0;
  const unsigned scaled = NewTexture(GL_LINEAR);
  gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  ++state.changes;
  const float w = float(width), h = float(height);
  // On a little-endian machine the lowest byte is the first, saturation, at full; the other
  // effects are off, so the picture is copied unchanged.
  const std::uint32_t plain = 0x000000ff;
  // The corner at y = h has v = 0, the picture's first row, and Rows::FromTop puts it in the first
  // row of the new texture, so the picture isn't turned over.
  const Vertex corners[] = {{0, 0, 0, 1, ~0u, plain}, {0, h, 0, 0, ~0u, plain}, {w, h, 1, 0, ~0u, plain}, {w, 0, 1, 1, ~0u, plain}};
  const Batch batch{.picture = handle, .count = 1};
  const ClipSet uncut;
  {
    const Target target(scaled);
    // The new texture has undefined content, which would show through transparent pixels when
    // blending.
    gl.ClearColor(0, 0, 0, 0);
    gl.Clear(GL_COLOR_BUFFER_BIT);
    DrawBatches(width, height, Rows::FromTop, corners, {&batch, 1}, {&uncut, 1});
  }
  return scaled;
}

// May be called again for another size: the old picture is deleted, where 0 on the first call does
// nothing, while the framebuffer is kept and gets the new picture. It stays bound, so DrawFrame
// and ReadFrame work on it from then on.
void Device::KeepFrames(int width, int height) {
  if (!state.open) return;
  ++state.changes;
  DeleteTexture(state.framePicture);
  state.framePicture = NewTexture(GL_LINEAR);
  gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  if (!state.frame) gl.GenFramebuffers(1, &state.frame);
  gl.BindFramebuffer(GL_FRAMEBUFFER, state.frame);
  gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, state.framePicture, 0);
}

void Device::DrawFrame(int width, int height, std::span<const Vertex> vertices, std::span<const Batch> batches,
                       std::span<const ClipSet> clipSets) {
  if (!state.open) return;
  gl.ClearColor(0, 0, 0, 1);
  gl.Clear(GL_COLOR_BUFFER_BIT);
  DrawBatches(width, height, Rows::FromBottom, vertices, batches, clipSets);
}

void Device::ReadFrame(int width, int height, std::uint8_t* rgba) {
  if (!state.open) return;
  const std::size_t row = std::size_t(width) * 4;
  gl.ReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
  // GL delivers the lowest row first, so rows are swapped from the outside in. With height 5, rows
  // 0 and 4 and rows 1 and 3 change places, and row 2 stays.
  for (int top = 0, bottom = height - 1; top < bottom; ++top, --bottom) {
    std::swap_ranges(rgba + std::size_t(top) * row, rgba + std::size_t(top + 1) * row, rgba + std::size_t(bottom) * row);
  }
  // Byte 3 is the first pixel's alpha; the result is opaque whatever the framebuffer holds there.
  for (std::size_t i = 3; i < row * std::size_t(height); i += 4) rgba[i] = 255;
}

}  // namespace Engine
