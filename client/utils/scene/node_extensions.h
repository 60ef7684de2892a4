// What screens often do with nodes. World space is the screen, so no camera stands between the two.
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

// One that a scene may leave out.
inline void ShowPart(const platform::Weak<platform::Node>& part, bool isShown) {
  if (part) part->SetActive(isShown);
}

// From the last to the first, at the end of the frame.
void DestroyAllChildren(platform::Node& node, const std::function<bool(platform::Node&)>& filter = nullptr);
// For whoever fills the node anew in this frame.
void DestroyAllChildrenNow(platform::Node& node);
void DestroySceneObject(platform::Component& component);
// Children from the last to the first, each followed by its own descendants.
std::vector<platform::Weak<platform::Node>> IterateOnAllChildren(platform::Ptr<platform::Node> node);

void SetGlobalScale(platform::Node& node, platform::Vector3 globalScale);
// It becomes a top node of that scene, and stays where it is on the screen.
void MoveToScene(platform::Node& node, const platform::Node& anyNodeInScene);
void SetParentAndResetLocal(platform::Node& node, platform::Node& parent);
void ResetLocalTransforms(platform::Node& node);
void ResetLocalScale(platform::Node& node);

// Logs an error and gives 0 where there is no canvas.
int GetParentCanvasSortingOrder(const platform::Node& node, bool ignoreSelf);
platform::Ptr<platform::Canvas> GetRootCanvas(const platform::Node& node);

// From its lower left corner to its upper right one, wherever turning and mirroring have put them.
platform::Rect GetScreenSpaceRect(const platform::Node& node);
platform::Vector2 GetWorldSpaceSize(const platform::Node& node);
void CopyFromRectTransform(platform::Node& to, const platform::Node& from);
// These set the anchors, of a node whose parent fills the screen.
void SetScreenSpaceRectAccordingToRectTransform(platform::Node& toChange, const platform::Node& toGetPointsFrom);
void SetScreenSpaceRectAccordingToScreenPositions(platform::Node& toChange, platform::Vector2 bottomLeft,
                                                  platform::Vector2 topRight);

// Cancelled after so many real seconds.
platform::Task<> WaitForSceneObjectActiveAsync(platform::Weak<platform::Node> node, float timeout);
// Lays it out anew at the end of the frame in which it is active; cancelled if it isn't within five seconds.
platform::Task<> ForceContentSizeFittersRefresh(platform::Weak<platform::Node> node);

// "/A/B/C/Scene": the scene's name comes last.
std::string GetSceneObjectHierarchyPath(const platform::Node& node);

// Both take whole numbers only, and throw for anything else.
int GetTextAsInt(const platform::InputField& field);
inline int GetTextAsFloat(const platform::InputField& field) { return GetTextAsInt(field); }

}  // namespace client
