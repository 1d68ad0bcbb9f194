/*
 * Builds a scene in which a finger drags a two by two piece past two shelves to a marked goal, and
 * a button sends it back. Touches read during an update change only the aim of the piece; the
 * physics step then asks BodyMotion for the position that follows from it. Letting go hands the
 * position to a short tween, so drag and tween take turns in setting it. The board is made first,
 * then the piece, and last the button, which needs a reference to the piece.
 */
#include "Demonstration.h"

#include "engine/core/Tween.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/physics/BodyMotion.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sounds.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIText.h"
#include "engine/ui/UITouches.h"

#include <glm/common.hpp>

#include <string_view>
#include <vector>

constexpr Color Purple = Rgb(0xA836EC), PurpleDeep = Rgb(0x6414AC), Ink = Rgb(0x3A4189);
constexpr int Columns = 7, Rows = 8;
// Centres of the piece. It is two cells wide, so its centre lies on a corner between cells, at
// halves: Start covers columns 0 and 1 in rows 6 and 7, Goal covers columns 5 and 6 in rows 0 and
// 1.
constexpr glm::vec2 Start{0.5f, 6.5f}, Goal{5.5f, 0.5f};

// A piece of four cells that follows the finger which holds it.
class MazePiece final : public Component {
public:
    struct Settings {
        Ref<ParticleSystem> burst;
    };
    explicit MazePiece(Settings settings) : _settings(std::move(settings)) {
        std::vector<BodyMotion::Cell> cells;
        for (const glm::vec2 offset : {glm::vec2(-0.5f, -0.5f), {0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}})
            cells.push_back({offset, Layer::Piece_00});
        _motion.SetCells(std::move(cells));
    }

    void Restart() {
        // Letting go first stops OnPhysicsStep from setting the position against the tween. A
        // finger that is still down is ignored until it begins a new touch.
        _finger = -1;
        MoveTo(Start);
    }

private:
    // The nearest point with both coordinates at a half: (2.3, 4.9) becomes (1.8, 4.4), rounds to
    // (2, 4) and gives (2.5, 4.5).
    static glm::vec2 RestPosition(glm::vec2 at) { return glm::round(at - 0.5f) + 0.5f; }

    void OnUpdate() override {
        const Camera* camera = Camera::Main();
        if (!camera) return;
        for (const Touch& touch : Input::Get().Touches()) {
            const glm::vec2 place = camera->ScreenToWorld(touch.position);
            // A second finger can't take over a held piece, and a touch that the interface has
            // taken doesn't reach the piece beneath it.
            if (touch.phase == TouchPhase::Began && _finger < 0 && !UITouches::Get().IsTaken(touch.finger))
                TryToGrab(touch.finger, place);
            if (touch.finger != _finger) continue;
            // Adding the movement of the finger, not its place, keeps the distance between finger
            // and centre, so the piece doesn't jump when grabbed. Held at (1, 7) with its centre
            // at (0.5, 6.5), it aims at (0.5, 4.5) once the finger is at (1, 5). In the update of
            // the grab itself the movement is zero.
            _aim += place - _lastPlace;
            _lastPlace = place;
            if (!touch.IsDown()) Drop();
        }
    }

    void OnPhysicsStep(float) override {
        // Without a holding finger the position is left to the tween of MoveTo.
        if (_finger >= 0) Object().SetPosition(_motion.Move(Object().Position(), _aim));
    }

    void TryToGrab(int finger, glm::vec2 place) {
        for (const Collider* collider : Physics::Get().FindAt(place, Layer::Piece_00)) {
            if (!collider->Object().IsBelow(Object())) continue;
            // A tween left from a drop or restart would go on setting the position during the
            // drag.
            Tween::KillAll(Object());
            Sounds::Get().Play("ball_drag");
            _finger = finger;
            _lastPlace = place;
            // Starts from where the piece is now, which may be between two resting places if a
            // tween was just ended.
            _aim = Object().Position();
        }
    }

    void Drop() {
        _finger = -1;
        // Uses the position that the piece has reached, not the aim, which can be ahead of it.
        const glm::vec2 rest = RestPosition(Object().Position());
        MoveTo(rest);
        // Comparing floats exactly works here, because RestPosition yields halves, which a float
        // holds without error at this size.
        if (rest != Goal) return;
        _settings.burst->Play();
        Sounds::Get().Play("piece_close");
    }

    void MoveTo(glm::vec2 place) {
        // The lambdas capture this, so the tween must not outlive the piece; that is why it is
        // linked to the object.
        Tween::To([this] { return glm::vec2(Object().Position()); },
                  [this](glm::vec2 position) { Object().SetPosition(position); }, place, 0.12f)
            .LinkTo(Object());
    }

    Settings _settings;
    // Gets the same RestPosition as Drop, so both work with the same resting places.
    BodyMotion _motion{Object(), 1, &RestPosition};
    // -1 while no finger holds the piece.
    int _finger = -1;
    // World coordinates, meaningful only while a finger holds the piece; TryToGrab sets both.
    glm::vec2 _lastPlace{0}, _aim{0};
};

// Adds a collider without a sprite, so the caller has to draw whatever should be seen.
static void AddWall(SceneObject& board, glm::vec2 middle, glm::vec2 size) {
    SceneObject& wall = board.AddChild("Wall");
    wall.SetLayer(Layer::Obstacle);
    wall.SetPosition(middle);
    wall.Add<BoxCollider>({.size = size});
}

static void AddSprite(SceneObject& parent, glm::vec2 place, SpriteRenderer::Settings settings) {
    SceneObject& object = parent.AddChild("Sprite");
    object.SetPosition(place);
    object.Add<SpriteRenderer>(std::move(settings));
}

static void AddBoard(SceneObject& board) {
    // Half a cell is taken off because the first cell has its centre at 0, not its edge: (3.5, 4)
    // becomes (3, 3.5).
    const glm::vec2 size(Columns, Rows), middle = size / 2.0f - 0.5f;
    AddSprite(board, middle, {.sprite = "board/background", .order = -20});
    // The shadow is 0.3 larger than the frame and 0.15 lower, so their upper edges meet and the
    // shadow shows 0.3 below the frame.
    AddSprite(board, middle - glm::vec2(0, 0.15f),
              {.sprite = "board/frame_shadow",
               .tint = Rgb(0x4A55A2, 0.4f),
               .size = size + 0.94f,
               .fill = SpriteFill::Sliced,
               .order = -12});
    AddSprite(board, middle,
              {.sprite = "board/frame", .size = size + 0.64f, .fill = SpriteFill::Sliced, .order = -10});
    for (int x = 0; x < Columns; ++x)
        for (int y = 0; y < Rows; ++y)
            AddSprite(board, {x, y}, {.sprite = "board/tile", .tint = Rgb(0xDEE3F3), .order = -8});

    // Two shelves leave one way through, and nothing leaves the board.
    for (const auto& [place, extent] : {std::pair{glm::vec2(1.5f, 5), glm::vec2(4, 1)}, {{4, 2}, {5, 1}}}) {
        // The first shelf fills columns 0 to 3 of row 5 and leaves three columns free on the
        // right. The second fills columns 2 to 6 of row 2 and leaves columns 0 and 1, exactly the
        // width of the piece.
        AddWall(board, place, extent);
        AddSprite(board, place - glm::vec2(0, 0.06f),
                  {.sprite = "hud/button_body",
                   .tint = Rgb(0xAEB9E4),
                   .size = extent,
                   .fill = SpriteFill::Sliced,
                   .order = -7});
        AddSprite(board, place,
                  {.sprite = "hud/button_body",
                   .tint = Rgb(0xFCFDFF),
                   .size = extent,
                   .fill = SpriteFill::Sliced,
                   .order = -6});
    }
    // The border lies just outside the board, in rows -1 and 8 and columns -1 and 7. The two
    // horizontal walls are two cells longer, which closes the corners.
    AddWall(board, {middle.x, -1}, {Columns + 2, 1});
    AddWall(board, {middle.x, Rows}, {Columns + 2, 1});
    AddWall(board, {-1, middle.y}, {1, Rows});
    AddWall(board, {Columns, middle.y}, {1, Rows});

    // The same offsets as the cells of the piece, so the marks show exactly where it has to rest.
    for (const glm::vec2 offset : {glm::vec2(-0.5f, -0.5f), {0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}})
        AddSprite(board, Goal + offset,
                  {.sprite = "board/tile", .tint = WithAlpha(Purple, 0.35f), .order = -5});
}

static MazePiece& AddPiece(SceneObject& board) {
    // A child of the board and not of the piece, so it stays at the goal when the piece is moved
    // away.
    SceneObject& burst = board.AddChild("Burst");
    burst.SetPosition(Goal);
    auto& sparks =
        burst.Add<ParticleSystem>({.sprites = {"particles/facet_1", "particles/facet_2", "particles/facet_3"},
                                   .playOnEnable = false,
                                   .bursts = {{0, 24}},
                                   .shape = ParticleSystem::Shape::Circle,
                                   .shapeSize = {0.6f, 0},
                                   .lifetime = {0.5f, 0.9f},
                                   .speed = {2, 6},
                                   .size = {0.15f, 0.4f},
                                   .rotation = {0, 360},
                                   .spin = {-200, 200},
                                   .gravity = {0, -6},
                                   .startColor = Purple,
                                   .colorOverLife = Gradient::FadeOut(),
                                   .order = 10});

    SceneObject& piece = board.AddChild("Piece");
    // Has to be the layer that TryToGrab searches, or no touch would find the piece.
    piece.SetLayer(Layer::Piece_00);
    piece.SetPosition(Start);
    piece.Add<BoxCollider>({.size = {2, 2}});
    // Slightly smaller than the collider of 2 by 2, which leaves a gap of 0.05 on each side.
    const glm::vec2 size(1.9f);
    AddSprite(piece, {0, -0.07f},
              {.sprite = "hud/button_body",
               .tint = PurpleDeep,
               .size = size,
               .fill = SpriteFill::Sliced,
               .order = 1});
    AddSprite(
        piece, {0, 0},
        {.sprite = "hud/button_body", .tint = Purple, .size = size, .fill = SpriteFill::Sliced, .order = 2});
    AddSprite(piece, {0, 0}, {.sprite = "pieces/badge", .order = 3});
    piece.AddChild("Number").Add<WorldText>({.text = "4", .tint = PurpleDeep, .order = 4});
    return piece.Add<MazePiece>({.burst = sparks});
}

// Puts the piece back to where it began.
class RestartButton final : public Component {
public:
    struct Settings {
        Ref<Button> button;
        Ref<MazePiece> piece;
    };
    explicit RestartButton(Settings settings) : _settings(std::move(settings)) {}

    void OnCreate() override { Listen(_settings.button->Clicked, &RestartButton::OnClicked); }

private:
    void OnClicked() {
        Sounds::Get().Play("button");
        // This also works while a finger holds the piece, since Restart lets go of it.
        _settings.piece->Restart();
    }

    Settings _settings;
};

static void AddButton(SceneObject& root, MazePiece& piece) {
    SceneObject& canvas = root.AddChild("Canvas");
    canvas.Add<Canvas>();
    SceneObject& button = canvas.AddChild("Restart");
    button.Add<UIRect>({.anchorMin{0.5f, 0}, .anchorMax{0.5f, 0}, .position{0, 380}, .size{560, 190}});
    button.Add<Image>({.sprite = "hud/button_body", .tint = Rgb(0xFFC634), .fill = SpriteFill::Sliced});
    auto& pressed = button.Add<Button>();
    SceneObject& label = button.AddChild("Label");
    label.Add<UIRect>(UIRect::Settings::Filling(40));
    label.Add<UIText>({.text = "Once more", .size = 84, .tint = Rgb(0x6A3300)});
    // Added after the Button, because it takes a reference to it.
    button.Add<RestartButton>({.button = pressed, .piece = piece});
}

Scene Demonstration() {
    return {"Demonstration", [](SceneObject& root, ContainerBuilder&) {
                const glm::vec2 middle((Columns - 1) / 2.0f, (Rows - 1) / 2.0f);
                SceneObject& camera = root.AddChild("Camera");
                camera.SetPosition(middle);
                camera.Add<Camera>({.orthographicSize = 8.6f});

                AddBoard(root);
                AddButton(root, AddPiece(root));
                SceneObject& title = root.AddChild("Title");
                // At a height of 9.1, above the frame, whose upper edge is at 7.82.
                title.SetPosition(middle + glm::vec2(0, 5.6f));
                title.Add<WorldText>({.text = "Brindlemoor", .size = 0.9f, .tint = Ink});
            }};
}
