#include "board/input/damage/AssignDamageState.h"

#include "board/Battleboard.h"
#include "board/cards/BoardLog.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "platform/core/scene/Object.h"

#include <algorithm>
#include <numeric>

using namespace QueltServerCore;

namespace quelt {

namespace {

int sum(const AssignDamageState::Assignments& assignments) {
    return std::accumulate(assignments.begin(), assignments.end(), 0,
                           [](int total, const DamageAssignment& one) { return total + one.Damage; });
}

bool isTo(const DamageAssignment& assignment, const DamageTarget& target) {
    return assignment.TargetType == target.Type && assignment.TargetId == target.Id;
}

AssignDamageState::Object cardObject(const Battleboard& board, int id) {
    const platform::Handle<ViewCard> view = board.GetViewCard(id);
    return view ? AssignDamageState::Object(view->Owner()) : nullptr;
}

AssignDamageState::Object objectOf(const Battleboard& board, const DamageTarget& target) {
    if (target.Type == TargetType::Card) return cardObject(board, target.Id);
    return (target.Id == board.GameDetails()->localPlayerId ? board.myPlayer : board.oppPlayer)->Owner();
}

} // namespace

int AssignDamageState::Source::FreeDamage() const {
    return Damage.Damage - sum(Given);
}

AssignDamageState::AssignDamageState(const Battleboard& board, EffectPtr effect)
    : board_(&board), effect_(std::move(effect)) {
    for (const DamageTarget& target : effect_->Targets)
        if (const Object what = objectOf(board, target)) targets_.push_back({what, target});
    Reset();
    if (!HasSeveralAmounts()) TakeProposal();
}

void AssignDamageState::Reset() {
    placedAmounts_ = 0;
    placed_.clear();
    for (Target& target : targets_) target.IsClosed = false;
    if (HasSeveralAmounts()) return TakeNextAmount();
    sources_.clear();
    for (const DamageSource& source : effect_->Sources)
        if (const Object card = cardObject(*board_, source.CardId)) sources_.push_back({card, source, {}});
    if (sources_.size() == 1) selectedSource = sources_.front().Card;
}

void AssignDamageState::TakeProposal() {
    for (const DamageAssignment& proposed : effect_->Assignments) {
        if (proposed.TargetType == TargetType::Player) maxBreakthroughDamage_ += proposed.Damage;
        const auto source = std::ranges::find(sources_, proposed.SourceId,
                                              [](const Source& one) { return one.Damage.CardId; });
        if (source != sources_.end())
            source->Given.push_back(proposed);
        else
            BoardLog().LogWarning(
                "[AssignDamageInput] [GetSourceByDamageAssignment] cannot find source by {0}",
                proposed.ToString());
    }
}

// --- Looking up ---

AssignDamageState::Source* AssignDamageState::Find(const Object& card) {
    const auto found = std::ranges::find(sources_, card, &Source::Card);
    return found == sources_.end() ? nullptr : &*found;
}

const AssignDamageState::Source* AssignDamageState::FindSource(const Object& card) const {
    return const_cast<AssignDamageState*>(this)->Find(card);
}

const AssignDamageState::Target* AssignDamageState::FindTarget(const Object& what) const {
    const auto found = std::ranges::find(targets_, what, &Target::What);
    return found == targets_.end() ? nullptr : &*found;
}

int AssignDamageState::TargetDamage(const Object& what) const {
    const Target* target = FindTarget(what);
    if (!target) return 0;
    int damage = 0;
    const auto count = [&](const Assignments& assignments) {
        for (const DamageAssignment& one : assignments)
            if (isTo(one, target->Limits)) damage += one.Damage;
    };
    count(placed_);
    for (const Source& source : sources_) count(source.Given);
    return damage;
}

bool AssignDamageState::IsOpen(const Target& target) const {
    if (HasSeveralAmounts()) return !target.IsClosed && !sources_.empty();
    return effect_->EventEffect || target.Limits.Type == TargetType::Card || maxBreakthroughDamage_ > 0;
}

int AssignDamageState::SelectedDamage() const {
    const Source* source = FindSource(selectedSource);
    const Target* target = FindTarget(selectedTarget);
    if (!source || !target) return 0;
    const auto given = std::ranges::find_if(
        source->Given, [target](const DamageAssignment& one) { return isTo(one, target->Limits); });
    return given == source->Given.end() ? 0 : given->Damage;
}

int AssignDamageState::SelectedRest() const {
    const Source* source = FindSource(selectedSource);
    const Target* target = FindTarget(selectedTarget);
    if (!source || !target) return 0;
    const bool isLimited = !effect_->EventEffect && target->Limits.Type == TargetType::Player;
    return isLimited ? std::min(source->FreeDamage(), maxBreakthroughDamage_ - TargetDamage(selectedTarget))
                     : source->FreeDamage();
}

// --- Sharing out ---

void AssignDamageState::Add(const Object& targetObject, const Object& sourceObject, int damage) {
    Source* source = Find(sourceObject);
    const Target* target = FindTarget(targetObject);
    if (!source || !target) return;
    auto given = std::ranges::find_if(
        source->Given, [target](const DamageAssignment& one) { return isTo(one, target->Limits); });
    if (given == source->Given.end())
        given = source->Given.insert(given, {source->Damage.CardId, target->Limits.Id, target->Limits.Type, 0,
                                             source->Damage.DamageType});
    given->Damage += damage;
}

int AssignDamageState::Room(const Target& target) const {
    const int had = TargetDamage(target.What);
    const int room = target.Limits.MaxDamage - had;
    const bool isLimited = !effect_->EventEffect && target.Limits.Type == TargetType::Player;
    return isLimited ? std::min(room, maxBreakthroughDamage_ - had) : room;
}

bool AssignDamageState::HasRoom() const {
    return std::ranges::any_of(targets_, [this](const Target& target) { return Room(target) > 0; });
}

bool AssignDamageState::AssignDamageToTarget(const Object& targetObject, const Object& sourceObject,
                                             bool wholeSource) {
    const Target* target = FindTarget(targetObject);
    const Source* source = FindSource(sourceObject);
    if (!target || !source) return false;
    const int amount = wholeSource ? source->FreeDamage() : std::min(source->FreeDamage(), Room(*target));
    if (amount <= 0) return false;
    Add(targetObject, sourceObject, amount);
    return true;
}

void AssignDamageState::AssignAllAvailableDamageToTarget(const Object& targetObject) {
    AssignDamageToTarget(targetObject, selectedSource);
    for (const Source& source : sources_) AssignDamageToTarget(targetObject, source.Card);
}

void AssignDamageState::TakeNextAmount() {
    sources_.clear();
    selectedSource = nullptr;
    if (placedAmounts_ == effect_->Sources.size()) return;
    const DamageSource& next = effect_->Sources[placedAmounts_];
    if (const Object card = cardObject(*board_, next.CardId)) sources_.push_back({card, next, {}});
    if (!sources_.empty()) selectedSource = sources_.front().Card;
}

void AssignDamageState::PlaceAmount(const Object& targetObject) {
    const auto target = std::ranges::find(targets_, targetObject, &Target::What);
    if (target == targets_.end() || target->IsClosed || sources_.empty()) return;
    if (!AssignDamageToTarget(targetObject, sources_.front().Card, true)) return;
    target->IsClosed = true;
    placed_.insert(placed_.end(), sources_.front().Given.begin(), sources_.front().Given.end());
    ++placedAmounts_;
    TakeNextAmount();
}

int AssignDamageState::Left() const {
    int left = 0;
    if (HasSeveralAmounts())
        for (std::size_t i = placedAmounts_; i < effect_->Sources.size(); ++i)
            left += effect_->Sources[i].Damage;
    else
        for (const Source& source : sources_) left += source.FreeDamage();
    return left;
}

bool AssignDamageState::IsComplete() const {
    if (HasSeveralAmounts()) return placedAmounts_ == effect_->Sources.size();
    return std::ranges::all_of(sources_, [](const Source& source) { return source.FreeDamage() == 0; });
}

AssignDamageState::Assignments AssignDamageState::Answer() const {
    Assignments answer = placed_;
    for (const Source& source : sources_)
        answer.insert(answer.end(), source.Given.begin(), source.Given.end());
    return answer;
}

} // namespace quelt
