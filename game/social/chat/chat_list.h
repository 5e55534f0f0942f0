// The chat's scrolling list. Its rows differ in height; it makes views only for those that are seen.
#pragma once

#include "engine/object/pool.h"
#include "engine/object/template.h"
#include "engine/ui/scroll_view.h"
#include "game/state/social/chat/chat_history_queue.h"
#include "game/state/social/chat/player_texts.h"
#include "game/ui/kit/view.h"

namespace game::social {

class ChatList : public engine::Component {
 public:
  using Line = ChatHistoryQueue::Line;

  engine::TemplateRef ownMessage, othersMessage, ownInvitation, othersInvitation;
  HotKeys hotkeyChat;

  void Show(const std::deque<Line>& lines);  // goes to the end if the list's height changes
  void ScrollToEnd();
  void JoinRoomEvent(const std::string& roomId);

  void LateUpdate() override;

 private:
  struct Row {
    Line line;
    engine::Vec2 text = {};  // its size
    float top = 0, height = 0;
    engine::Ref<engine::SceneObject> view = {};
  };

  Row Measured(const Line& line);
  engine::SceneObject& TakeView(const Line& line);
  void Fill(const Row& row);
  engine::ScrollView& Window() const { return *Get<engine::ScrollView>(); }

  std::vector<Row> rows;
  std::map<const engine::SceneObject*, engine::Pool> pools;  // by template
};

}  // namespace game::social
