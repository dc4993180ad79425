#pragma once

#include <functional>

#include "Engine/Assets/Asset.h"
#include "Engine/Render/Picture.h"

namespace Engine {

// Textures end with their last Ref. Without a screen they keep only their size.
Ref<Texture> MakeTexture(int width, int height);
Ref<Texture> MakeTexture(const Picture& picture);

// Another thread reads and decodes the file, and the picture is on the graphics card from when it is first drawn. A file
// that holds none is reported.
Ref<Texture> MakeTextureLater(PictureSize size, std::string name, std::function<std::string()> read);
Ref<Texture> MakeTextureLater(Picture picture);
// Like MakeTextureLater, for a file that can be read again: its picture may be freed and loaded anew.
enum class FileOrigin { BuiltIn, Downloaded };
Ref<Texture> MakeTextureOfFile(PictureSize size, const std::string& name, FileOrigin origin, std::function<std::string()> read);
// Frees all reloadable pictures that weren't drawn lately, for when memory is low. Returns the bytes freed, as the next does.
std::size_t ForgetUnseenPictures();
// Frees only downloaded ones, except for `keptBytes` of the most recent. Built-in pictures, like cards and faces, are shown
// from one frame to the next.
std::size_t ForgetUnseenDownloads(std::size_t keptBytes);
// Decodes a forgotten picture again before it is drawn.
void Recall(Texture& texture);
// Whether pictures are still being decoded that may soon be drawn.
bool TexturesAreComing();

// Gives the texture another picture and its size.
void SetPicture(Texture& texture, const Picture& picture);

// A sprite of the whole texture.
Ref<Sprite> MakeSprite(Texture& texture, float pixelsPerUnit = 1);

// The pixels of a texture; clear ones when there is no screen.
Picture ReadTexture(Texture& texture);
// Stretches the texture's picture to a new size.
void ScaleTexture(Texture& texture, int width, int height);

std::size_t LivingTextures();

namespace Detail {
enum class Pictures { Known, AsTheyCome, All };  // Known: those on the graphics card already
// Uploads a texture for drawing. False while its picture is still being decoded, or when this frame has uploaded enough, unless
// All are wanted.
bool Bring(Texture& texture, Pictures pictures);
// Forgets all handles when the graphics card's memory is gone; the textures keep their size.
void ForgetTextureHandles();
}  // namespace Detail

}  // namespace Engine
