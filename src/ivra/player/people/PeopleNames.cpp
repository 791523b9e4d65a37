/*
 * Gives a square of the big map its language and a name of two words, without storing either.
 * `Place` scatters the squares of a region over the numbers below a prime; the remainder by 4
 * chooses the language, and the rest of the number chooses a pair of words. `LanguageIn` and
 * `NameIn` start from the same place, so they agree. Adding, removing or moving words renames
 * people who exist already.
 */
#include "ivra/player/people/PeopleNames.h"

#include <iterator>

namespace people {
namespace {

constexpr const char* english[] = {
    "Sleepy",  "Muddy",     "Merry",    "Quiet",  "Sunny",     "Rusty",   "Dusty",    "Early",    "Late",
    "Little",  "Clever",    "Brave",    "Gentle", "Silly",     "Fuzzy",   "Humble",   "Jolly",    "Lazy",
    "Lucky",   "Mellow",    "Misty",    "Mossy",  "Nimble",    "Patient", "Peppery",  "Plucky",   "Proud",
    "Rainy",   "Rosy",      "Salty",    "Shy",    "Sleepless", "Slow",    "Snowy",    "Soggy",    "Speedy",
    "Spotted", "Sturdy",    "Stubborn", "Tidy",   "Tiny",      "Toasty",  "Barefoot", "Wild",     "Windy",
    "Wise",    "Whistling", "Wobbly",   "Woolly", "Yawning",   "Hungry",  "Dreamy",   "Buttered", "Crooked",
    "Curious", "Golden",    "Wandering"};
constexpr const char* englishSecond[] = {
    "Turnip", "Fox",      "Hedgehog", "Beetle",  "Acorn",   "Barrel",  "Basket", "Bean",     "Biscuit",
    "Boot",   "Bramble",  "Bucket",   "Button",  "Cabbage", "Carrot",  "Clover", "Crow",     "Donkey",
    "Duck",   "Dumpling", "Fern",     "Finch",   "Goose",   "Hazel",   "Hen",    "Heron",    "Kettle",
    "Lark",   "Lantern",  "Lentil",   "Mitten",  "Mole",    "Moth",    "Muffin", "Mushroom", "Nettle",
    "Newt",   "Oat",      "Onion",    "Otter",   "Owl",     "Parsnip", "Pebble", "Pickle",   "Plum",
    "Potato", "Pumpkin",  "Radish",   "Sparrow", "Snail",   "Sock",    "Spoon",  "Teapot",   "Thistle",
    "Toad",   "Walnut",   "Wren"};

constexpr const char* traditional[] = {"愛睡的",   "散步的",   "微笑的",   "發呆的",   "愛唱的", "跳舞的",
                                       "曬太陽的", "慢吞吞的", "圓滾滾的", "早起的",   "貪吃的", "害羞的",
                                       "勇敢的",   "溫柔的",   "聰明的",   "迷路的",   "釣魚的", "種花的",
                                       "烤麵包的", "採蜜的",   "數羊的",   "撐傘的",   "騎驢的", "打呼的",
                                       "偷笑的",   "認真的",   "好奇的",   "淡定的",   "開心的", "悠閒的",
                                       "愛乾淨的", "戴草帽的", "穿雨鞋的", "寫信的",   "聽雨的", "等風的",
                                       "看星星的", "撿貝殼的", "說故事的", "吹口哨的", "養雞的"};
constexpr const char* traditionalSecond[] = {
    "南瓜", "刺蝟", "松鼠",   "蘿蔔",   "河馬",   "企鵝",   "小鴨", "母雞", "山羊", "綿羊",
    "青蛙", "蝸牛", "狐狸",   "白兔",   "小熊",   "貓頭鷹", "水獺", "烏龜", "麻雀", "燕子",
    "蜜蜂", "小驢", "花貓",   "黃狗",   "番茄",   "玉米",   "地瓜", "蘑菇", "草莓", "櫻桃",
    "栗子", "白菜", "向日葵", "蒲公英", "稻草人", "麵包",   "饅頭", "湯圓", "豆腐", "雨傘"};

// Both Chinese lists of second words share some spellings, such as "南瓜", so the first words must
// differ from the traditional ones; otherwise two people of a region could share a name.
constexpr const char* simplified[] = {
    "爱笑的",   "赶路的",   "磨面粉的", "躲雨的",   "打哈欠的", "吃西瓜的", "翻跟头的", "守夜的", "追风的",
    "捉迷藏的", "摘苹果的", "晒被子的", "酿蜂蜜的", "织围巾的", "划小船的", "推车的",   "喝茶的", "哼歌的",
    "爬树的",   "堆雪人的", "踩水坑的", "画画的",   "背书包的", "挑食的",   "眯着眼的", "踮脚的", "吃不饱的",
    "不着急的", "刚睡醒的", "想家的",   "会算账的", "怕痒的",   "没睡够的", "找袜子的", "浇水的", "扫落叶的",
    "捡柴火的", "煮汤的",   "放风筝的", "种土豆的", "数豆子的"};
constexpr const char* simplifiedSecond[] = {
    "南瓜", "刺猬", "松鼠",   "萝卜",   "河马",   "企鹅",   "小鸭", "母鸡", "山羊", "绵羊",
    "青蛙", "蜗牛", "狐狸",   "白兔",   "小熊",   "猫头鹰", "水獭", "乌龟", "麻雀", "燕子",
    "蜜蜂", "小驴", "花猫",   "黄狗",   "番茄",   "玉米",   "地瓜", "蘑菇", "草莓", "樱桃",
    "栗子", "白菜", "向日葵", "蒲公英", "稻草人", "面包",   "馒头", "汤圆", "豆腐", "雨伞"};

/// Above the number of squares, and a prime: so each square of a region gets a number of its own, far from
/// that of the next.
constexpr std::uint32_t prime = 6421;
// No factor here is a multiple of the prime for regions 1 to 3, so different squares never meet.
// In region 1 the factor is 2821: squares 1, 2 and 3 give 2821, 5642 and 8463 - 6421 = 2042.
std::uint32_t Place(std::uint32_t region, std::uint32_t square) {
    return square % prime * (2357 + 464 * region) % prime;
}

/// One of each list; another pair for each number.
template <std::size_t firsts, std::size_t seconds>
std::string Pair(const char* const (&first)[firsts], const char* const (&second)[seconds],
                 std::uint32_t number, const char* between = "") {
    // Adding the first word's place to the row changes the second word from one number to the next
    // as well. With 57 words in each list, 1411 is row 24 and first word 43, "Wild"; the second is
    // (24 + 43) % 57 = 10, "Bramble". Pairs repeat only from `firsts` × `seconds` on.
    const std::size_t row = number / firsts;
    return std::string(first[number % firsts]) + between + second[(row + number % firsts) % seconds];
}
// The highest place is 6420, which makes the highest English number 3210; 57 × 57 = 3249 pairs are
// enough. The Chinese numbers end at 1604, with 41 × 40 = 1640 pairs each. A list that gets too
// short stops the build.
static_assert(std::size(english) * std::size(englishSecond) > prime / 2);
static_assert(std::size(traditional) * std::size(traditionalSecond) > prime / 4);
static_assert(std::size(simplified) * std::size(simplifiedSecond) > prime / 4);

LangList LanguageAt(std::uint32_t place) {
    constexpr LangList languages[] = {LangList::Eng, LangList::Eng, LangList::Cht, LangList::Chs};
    return languages[place % 4];
}

}  // namespace

LangList LanguageIn(std::uint32_t region, std::uint32_t square) {
    return LanguageAt(Place(region, square));
}

Name NameIn(std::uint32_t region, std::uint32_t square) {
    const std::uint32_t place = Place(region, square);
    switch (const LangList language = LanguageAt(place)) {
        case LangList::Cht:
            return {language, Pair(traditional, traditionalSecond, place / 4)};
        case LangList::Chs:
            return {language, Pair(simplified, simplifiedSecond, place / 4)};
        default:
            // English has two of the four remainders, 0 and 1, so it needs two numbers for each
            // group of four: places 2820 and 2821 become 1410 and 1411.
            return {language, Pair(english, englishSecond, place / 4 * 2 + place % 4, " ")};
    }
}

}  // namespace people
