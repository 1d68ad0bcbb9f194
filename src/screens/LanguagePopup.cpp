/*
 * Builds the popup in which the player picks a language. The presenter creates one row per
 * language offered by ITexts, shrinks the panel to fit them and marks the chosen one. A click
 * passes the language id to ITexts, then all rows are marked anew from what ITexts reports as
 * chosen.
 */
#include "engine/ui/Button.h"
#include "framework/texts/ITexts.h"
#include "screens/SettingsPopup.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>
#include <array>

// With more languages than this the panel stops growing and the list scrolls.
constexpr int MaxRows = 6;
constexpr float RowHeight = 140, RowGap = 24, MarginAbove = 140, MarginBelow = 80;

namespace {

struct Parts {
    Ref<SceneObject> list;
    Ref<UIRect> panel;
    Ref<Button> close;
};

struct Row {
    Ref<Button> button;
    Ref<UIText> name;
    Ref<Image> flag;
    Ref<SceneObject> rim, tick;  // of the selected row
};

Template MakePopup() {
    return {"Language", [](SceneObject& root) {
                SceneObject& card =
                    Kit::AddCard(root, {.title = "settings.language", .size{900, 1180}, .isHeard = true});
                // The list is 140 + 80 = 220 lower than the card, and the shift of (80 - 140) / 2
                // = -30 leaves 140 free above it and 80 below.
                SceneObject& list = Kit::AddScrollingList(card,
                                                          {.anchorMin{0},
                                                           .anchorMax{1},
                                                           .position{0, (MarginBelow - MarginAbove) / 2},
                                                           .size{-100, -MarginAbove - MarginBelow}},
                                                          RowGap);
                root.Add<ViewOf<Parts>>(
                    {.list = list, .panel = *card.Find<UIRect>(), .close = Kit::AddCloseButton(card)});
            }};
}

Template MakeRow() {
    return {
        "Language", [](SceneObject& root) {
            root.Add<UIRect>(Kit::Row(RowHeight));
            // The rim fills the whole row and lies under the row plate, which is inset by 8, so it
            // shows just as a border around the chosen row.
            const auto rim = Kit::AddPlate(root, UIRect::Settings::Filling(), 44, Kit::IronBlue.base);
            Kit::AddPlate(root, UIRect::Settings::Filling(8), 36, Kit::RowPlate);
            const auto flag = Kit::AddIcon(root, "ui/flag_other", Kit::At({90, RowHeight / 2}, {104, 104}));
            const auto name = Kit::AddText(root, {}, Kit::TextLook{.size = 50}.Left(),
                                           Kit::At({400, RowHeight / 2}, {460, 100}));
            const auto tick =
                Kit::AddIcon(root, "ui/tick",
                             {.anchorMin{1, 0.5f}, .anchorMax{1, 0.5f}, .position{-80, 0}, .size{84, 84}});
            root.Add<Image>({.tint = WithAlpha(White, 0)});
            auto& button = root.Add<Button>({.pressedScale = 0.98f});
            root.Add<ViewOf<Row>>(
                {.button = button, .name = name, .flag = flag, .rim = rim->Object(), .tick = tick->Object()});
        }};
}

// The id must match a known one exactly: "de" gives "ui/flag_de", while "pt" gives
// "ui/flag_other". A new flag image is used only after its id is added here.
Sprite FlagOf(const std::string& language) {
    constexpr std::array Known = {"en", "de", "es", "fr", "it", "pl"};
    const bool isKnown = std::ranges::find(Known, language) != Known.end();
    return "ui/flag_" + (isKnown ? language : std::string("other"));
}

// Strips the region: "Português (Brasil)" becomes "Português".
std::string LabelOf(const std::string& name) {
    // Without a bracket, find returns npos and substr keeps the whole name.
    const std::string label = name.substr(0, name.find('('));
    const std::size_t end = label.find_last_not_of(' ');
    // If nothing but spaces precedes the bracket, the full name is returned, so a row doesn't end
    // up without a label.
    return end == std::string::npos ? name : label.substr(0, end + 1);
}

class LanguagePresenter final : public PresenterBase<Parts> {
public:
    LanguagePresenter(ViewOf<Parts>& view, ITexts& texts) : PresenterBase(view), _texts(texts) {}

private:
    void OnInitialize() override {
        Listen(View().close->OnClicked, &LanguagePresenter::Close);
        for (const Language& language : _texts.Languages()) {
            const Row& row = AddRow<Row>(*View().list, MakeRow());
            row.name->SetText(LabelOf(language.name));
            row.flag->SetSprite(FlagOf(language.id));
            // The id is copied into the handler because the loop variable is gone by the time of
            // the click.
            Listen(row.button->OnClicked, [this, id = language.id] {
                _texts.ChooseLanguage(id);
                ShowChosen();
            });
            // Keeps the address of the row, so the row must stay where it is for as long as the
            // presenter uses it.
            _rows.emplace_back(language.id, &row);
        }
        const auto rows = float(std::min(int(_rows.size()), MaxRows));
        // The last row has no gap below it, hence the subtraction. Three rows give 140 + 80 + 3 *
        // 164 - 24 = 688, six or more give 1180, the height the card is created with.
        View().panel->SetSize({900, MarginAbove + MarginBelow + rows * (RowHeight + RowGap) - RowGap});
        ShowChosen();
    }
    // Sets both marks on each row, so the previous choice is cleared in the same pass. If no id
    // matches, no row is marked.
    void ShowChosen() {
        for (const auto& [id, row] : _rows) {
            const bool isChosen = id == _texts.ChosenLanguage();
            row->rim->SetActive(isChosen);
            row->tick->SetActive(isChosen);
        }
    }

    ITexts& _texts;
    std::vector<std::pair<std::string, const Row*>> _rows;
};

}  // namespace

ViewEntry LanguagePopup() {
    return MakeView<Parts, LanguagePresenter>(LanguageViewId, ViewKind::Popup, MakePopup(),
                                              {.layer = ViewLayer::Language});
}
