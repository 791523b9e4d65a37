#pragma once

#include "data/LangList.h"

// What the invented players say.

namespace chat {

/// In the three languages.
struct Line {
    const char *english, *traditional, *simplified;

    const char* In(LangList language) const {
        return language == LangList::Cht ? traditional : language == LangList::Chs ? simplified : english;
    }
};

/// To everybody, one after the other. {} is who spoke before.
inline constexpr Line toAll[] = {
    {"Good morning, everyone!", "大家早安！", "大家早上好！"},
    {"My wheat is ready at last. All of it. At once.", "我的小麥終於熟了，全部，同時。",
     "我的小麦终于熟了，全部，同时。"},
    {"Does anybody know where bream bite in the rain?", "下雨天鯿魚在哪裡咬鉤？", "下雨天鳊鱼在哪里咬钩？"},
    {"In the pond, {}. Bring worms.", "在池塘裡，{}，記得帶蚯蚓。", "在池塘里，{}，记得带蚯蚓。"},
    {"Rain again tomorrow, says my knee.", "我的膝蓋說明天又要下雨。", "我的膝盖说明天又要下雨。"},
    {"Your knee said that yesterday, {}.", "{}，你的膝蓋昨天也這麼說。", "{}，你的膝盖昨天也这么说。"},
    {"I painted my barn blue. The cow says nothing.", "我把穀倉漆成藍色了，乳牛沒有意見。",
     "我把谷仓漆成蓝色了，奶牛没有意见。"},
    {"Who has eggs left? I have a cake without any.", "誰有多的雞蛋？我的蛋糕裡一顆也沒有。",
     "谁有多的鸡蛋？我的蛋糕里一个也没有。"},
    {"My hens are on holiday, {}. Ask them, not me.", "{}，我的母雞在放假，你去問牠們吧。",
     "{}，我的母鸡在放假，你去问它们吧。"},
    {"Level up! I celebrate with soup.", "升級了！喝碗湯慶祝。", "升级了！喝碗汤庆祝。"},
    {"Well done, {}! Is there soup left?", "{}，恭喜！還有湯嗎？", "{}，恭喜！还有汤吗？"},
    {"A scarecrow is the only one who listens to me.", "只有稻草人肯聽我說話。", "只有稻草人肯听我说话。"},
    {"I listen too, {}. I'm just behind the cabbages.", "{}，我也在聽，我在高麗菜後面。",
     "{}，我也在听，我在卷心菜后面。"},
    {"Three loaves burnt, one very proud of itself.", "烤焦三條麵包，剩下一條很得意。",
     "烤焦三条面包，剩下一条很得意。"},
    {"Is it normal that the well gurgles at night?", "水井晚上咕嚕咕嚕叫，正常嗎？",
     "水井晚上咕噜咕噜叫，正常吗？"},
    {"Mine sings, {}. Badly.", "{}，我家的還會唱歌，唱得很糟。", "{}，我家的还会唱歌，唱得很糟。"},
    {"Found: one mitten, left. It smells of goat.", "撿到左手手套一隻，有山羊味。",
     "捡到左手手套一只，有山羊味。"},
    {"Carrots grow faster when nobody looks. I tried.", "沒人看的時候胡蘿蔔長得快，我試過。",
     "没人看的时候胡萝卜长得快，我试过。"},
    {"I built a bench today. Now I have to test it.", "今天做了一張長椅，現在得試坐。",
     "今天做了一张长椅，现在得试坐。"},
    {"Take your time, {}. Science can't be hurried.", "{}，慢慢來，科學急不得。", "{}，慢慢来，科学急不得。"},
    {"Who else hides from the rain in the barn?", "還有誰在穀倉裡躲雨？", "还有谁在谷仓里躲雨？"},
    {"The fox was here again. He waved.", "狐狸又來了，還揮了揮手。", "狐狸又来了，还挥了挥手。"},
    {"My order board wants soup, too. Everybody does.", "我的訂單板也想喝湯，大家都想。",
     "我的订单板也想喝汤，大家都想。"},
    {"Good night! If the cabbages ask, I'm asleep.", "晚安！高麗菜問起，就說我睡了。",
     "晚安！卷心菜问起，就说我睡了。"},
};

/// The system, in the guild's channel: who has joined, and who has gone.
inline constexpr Line isMember{"{} is one of us now.", "{}加入了公會。", "{}加入了公会。"};
inline constexpr Line hasLeft{"{} has left the guild.", "{}離開了公會。", "{}离开了公会。"};

/// To the player: whoever comes by, an owner to the guest, and both when they go.
inline constexpr Line comesBy[] = {
    {"Hello! Your village looks lovely today.", "你好！你的村莊今天真漂亮。", "你好！你的村庄今天真漂亮。"},
    {"I only wanted to see whose chimney smells so good.", "我只是來看看，誰家煙囪這麼香。",
     "我只是来看看，谁家烟囱这么香。"},
    {"One of your hens visited me. I brought her back.", "你家母雞來我家作客，我送牠回來。",
     "你家母鸡来我家做客，我送它回来。"},
    {"Don't mind me. I'm admiring your fence.", "別管我，我在欣賞你的籬笆。", "别管我，我在欣赏你的篱笆。"},
    {"I had a reason to come. It will come back to me.", "我來是有事的，等等就想起來。",
     "我来是有事的，等等就想起来。"},
    {"Is that new? It wasn't here last time. Or I wasn't.", "那是新的嗎？上次沒有，還是我沒來？",
     "那是新的吗？上次没有，还是我没来？"},
    {"The long way round leads past you. So I took it.", "繞遠路會經過你家，我就繞了。",
     "绕远路会经过你家，我就绕了。"},
    {"Anna says you work too much. I say it from here.", "安娜說你太忙了，我站在這裡說。",
     "安娜说你太忙了，我站在这里说。"},
    {"Your wheat greeted me first. Well brought up!", "你的小麥先跟我打招呼，真有教養！",
     "你的小麦先跟我打招呼，真有教养！"},
    {"I'm hiding from my cabbages. Five minutes, please.", "我在躲我家的高麗菜，五分鐘就好。",
     "我在躲我家的卷心菜，五分钟就好。"},
};
inline constexpr Line hasGuest[] = {
    {"A guest! Mind the mud, it's the good kind.", "有客人！小心泥巴，是上等的泥。",
     "有客人！小心泥巴，是上等的泥。"},
    {"Look around. What's crooked was meant to be.", "隨便看看，歪的都是故意的。",
     "随便看看，歪的都是故意的。"},
    {"Take what is ripe. It only makes me work.", "熟了的儘管採，省得我忙。", "熟了的尽管采，省得我忙。"},
    {"You're the first today, not counting the fox.", "你是今天第一位，狐狸不算。",
     "你是今天第一位，狐狸不算。"},
    {"Sit down, if you find something to sit on.", "請坐，如果你找得到地方。", "请坐，如果你找得到地方。"},
};
inline constexpr Line leaves[] = {
    {"I have to go and feed my hens. See you!", "我得去餵雞了，再見！", "我得去喂鸡了，再见！"},
    {"Something is boiling over. I can feel it.", "有什麼東西燒滾了，我感覺得到。",
     "有什么东西烧开了，我感觉得到。"},
    {"The donkey is looking at me. I'm coming!", "驢子在看我了，來了來了！", "驴子在看我了，来了来了！"},
    {"So much to do, and I haven't begun to avoid it.", "好多事要做，我還沒開始偷懶呢。",
     "好多事要做，我还没开始偷懒呢。"},
    {"See you! Greet the pond from me.", "再見！替我向池塘問好。", "再见！替我向池塘问好。"},
    {"Until next time. I know the way now.", "下次見，路我認得了。", "下次见，路我认得了。"},
};

}  // namespace chat
