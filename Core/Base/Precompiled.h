#pragma once

#include "Engine/Base/Precompiled.h"

// What nearly every source of the game reads, and what seldom changes.
#include "Core/Base/VSLLogger.h"
#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Loop/Task.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
