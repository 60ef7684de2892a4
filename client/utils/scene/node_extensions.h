// Functions for nodes that many screens use. World coordinates are screen coordinates, so no camera is needed.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/scene/node.h"

namespace platform {
class Canvas;
class InputField;
}  // namespace platform

namespace client {

// For optional parts of a scene.
inline void ShowPart(const platform::Weak<platform::Node>& part, bool isShown) {
  if (part) part->SetActive(isShown);
}

// Destroys them at the end of the frame, beginning with the last.
void DestroyAllChildren(platform::Node& node, const std::function<bool(platform::Node&)>& filter = nullptr);
// For code that adds new children in the same frame.
void DestroyAllChildrenNow(platform::Node& node);
void DestroySceneObject(platform::Component& component);
// Begins with the last child. Each child is followed by everything below it.
std::vector<platform::Weak<platform::Node>> IterateOnAllChildren(platform::Ptr<platform::Node> node);

void SetGlobalScale(platform::Node& node, platform::Vector3 globalScale);
// The node becomes a top node of that scene, and keeps its position on the screen.
void MoveToScene(platform::Node& node, const platform::Node& anyNodeInScene);
void SetParentAndResetLocal(platform::Node& node, platform::Node& parent);
void ResetLocalTransforms(platform::Node& node);
void ResetLocalScale(platform::Node& node);

// If there is no canvas, logs an error and returns 0.
int GetParentCanvasSortingOrder(const platform::Node& node, bool ignoreSelf);
platform::Ptr<platform::Canvas> GetRootCanvas(const platform::Node& node);

// From the node's lower left corner to its upper right one. After a rotation or mirroring, these may be anywhere.
platform::Rect GetScreenSpaceRect(const platform::Node& node);
platform::Vector2 GetWorldSpaceSize(const platform::Node& node);
void CopyFromRectTransform(platform::Node& to, const platform::Node& from);
// These set the anchors of a node. Its parent must fill the screen.
void SetScreenSpaceRectAccordingToRectTransform(platform::Node& toChange, const platform::Node& toGetPointsFrom);
void SetScreenSpaceRectAccordingToScreenPositions(platform::Node& toChange, platform::Vector2 bottomLeft,
                                                  platform::Vector2 topRight);

// Cancelled if the node isn't active after so many seconds of real time.
platform::Task<> WaitForSceneObjectActiveAsync(platform::Weak<platform::Node> node, float timeout);
// Calculates the layout again at the end of the frame in which the node is active. Cancelled if that takes more than
// five seconds.
platform::Task<> ForceContentSizeFittersRefresh(platform::Weak<platform::Node> node);

// For example "/A/B/C/Scene": the name of the scene is last.
std::string GetSceneObjectHierarchyPath(const platform::Node& node);

// Both throw if the text isn't a whole number.
int GetTextAsInt(const platform::InputField& field);
inline int GetTextAsFloat(const platform::InputField& field) { return GetTextAsInt(field); }

}  // namespace client
