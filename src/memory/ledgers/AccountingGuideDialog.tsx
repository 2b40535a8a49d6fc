/*
 * Shows a help dialog with example sentences for recording, querying, correcting and creating
 * ledgers, in English and Chinese. The examples sit in a constant list of text pairs, which the
 * component maps to one card apiece between an introduction and a rule about what must stay out of
 * a ledger. The dialog keeps no state and sends no request. It stays for as long as its parent
 * renders it, and both the Modal and the button at the bottom report back through the same
 * onClose.
 */
import { CircleHelp } from 'lucide-react';
import { useChatText } from '../../chat/view/openChat';
import type { TextPair } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { Notice } from '../../core/ui/controls/Notice';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';

/**
 * A pair holds the English text first and the Chinese second, the order in which t takes its
 * arguments, because the component spreads a pair into the call as t(...heading). Swapped, the two
 * would show up in the wrong language. The English heading, heading[0], also serves as the React
 * key of its card, so no two entries may share one.
 */
const advice: readonly { heading: TextPair; text: TextPair }[] = [
  {
    heading: ['Record: say what happened', '记录：直接说发生了什么'],
    text: ['“I spent 38 CNY on lunch today, paid with Alipay.”', '“今天午饭花了 38 元，用支付宝支付。”'],
  },
  {
    heading: ['One sentence can route to multiple ledgers', '一次话可记录多本账'],
    text: [
      '“Nono had one class today and I spent 28 CNY on a taxi this afternoon.”',
      '“诺诺今天上了一节课，下午打车花了 28 元。”',
    ],
  },
  {
    heading: ['Query or correct: state the scope and target', '查询或更正：说明范围和目标'],
    text: [
      '“How much did I spend this month?” / “Change yesterday’s lunch amount to 42 CNY.”',
      '“这个月花了多少？” / “把昨天午饭金额改成 42 元。”',
    ],
  },
  {
    heading: ['Create a ledger: state its purpose and fields', '新建账本：明确用途和想记录的字段'],
    text: [
      '“Create a pet-care ledger with an English filename for date, pet, activity, cost, and note.”',
      '“新建一个英文文件名的宠物护理账本，记录日期、宠物、事项、费用和备注。”',
    ],
  },
  {
    heading: ['Research: use the resource directory first', '查资料：先使用资源目录'],
    text: [
      'For weather, news, policy, health, finance, and science, the Agent first consults accounting/resources.md. For local dining or travel, it asks for your city or area first.',
      '天气、新闻、政策、健康、金融、科学等会先查 accounting/resources.md；本地餐饮或出行会先询问城市或区域。',
    ],
  },
];

/** What the owner can say to the assistant about the ledgers. */
export function AccountingGuideDialog({ onClose }: { onClose: () => void }) {
  // Texts are picked while rendering and not in the list above: the list is built once when the
  // module loads, where a hook can't be called.
  const t = useChatText();
  return (
    <Modal
      title={
        <span className="flex items-center gap-2.5">
          <CircleHelp aria-hidden="true" className="size-5 shrink-0" />
          {t('How to use Accounting', '如何使用账本')}
        </span>
      }
      closeLabel={t('Close', '关闭')}
      onClose={onClose}
    >
      <p className="text-kv-body">
        {t(
          'When enabled, your workspace contains accounting-guide.md, a ledger index, and 15 default ledgers. Describe real events in natural language.',
          '开启后，工作区已创建 accounting-guide.md、账本索引和 15 个默认账本。直接用自然语言描述真实事项即可。',
        )}
      </p>
      <ul className="mt-4 flex flex-col gap-2.5">
        {advice.map(({ heading, text }) => (
          <Card
            as="li"
            key={heading[0]}
            tone="soft"
            className="rounded-2xl px-4 py-3 text-sm sm:px-4 sm:py-3"
          >
            <p className="font-medium">{t(...heading)}</p>
            <p className="mt-1 text-kv-body">{t(...text)}</p>
          </Card>
        ))}
      </ul>
      <Notice tone="warning" className="mt-2.5">
        {t(
          'Rule: the Agent should ask when facts are missing. Never put passwords, tokens, private keys, or sensitive ID data in a ledger.',
          '规则：信息不全时 Agent 应追问；不要把密码、令牌、私钥或敏感证件信息写入账本。',
        )}
      </Notice>
      <p className="mt-4 text-[13px] text-kv-muted">
        {t(
          'In chat, say “read the accounting guide” to have Weni read accounting-guide.md.',
          '在聊天中说“阅读账本使用手册”即可让 Weni 读取 accounting-guide.md。',
        )}
      </p>
      <DialogActions>
        <Button variant="secondary" onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
      </DialogActions>
    </Modal>
  );
}
