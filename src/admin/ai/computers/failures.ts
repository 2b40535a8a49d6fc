/*
 * Turns a failed request into the sentence that an operator reads. tellCause is given a table of
 * texts by error code and returns the function that takes the error.
 */
import { codeOf } from '../../../core/api/errors';
import { consoleFailure } from '../../kit/consoleFailure';

type Texts = Record<string, string>;

/** What a failure reads: the text for its code, else its cause after `prefix`. */
export const tellCause = (texts: Texts, prefix: string) => (error: unknown) =>
  (Object.hasOwn(texts, codeOf(error) ?? '') ? '' : prefix) + consoleFailure(error, texts);

export const LINK_ERROR_TEXT: Texts = {
  INVALID_INSTANCE_ID: '实例 ID 格式不对（轻量应用服务器为 lhins- 开头）。',
  NOT_LINKABLE: '当前状态不能链接：机器已经完成启动换取，或订单已结束。',
  MANUAL_DEADLINE_PASSED: '已超过开通截止时间，订单会自动退款。',
  VM_VERSIONS_NOT_CONFIGURED: '服务器配置里缺少镜像、OpenClaw 或插件版本号（KOVALO_PAC_IMAGE_VERSION 等）。',
  NOT_MANUAL_PLAN: '这个套餐是自动开通，不需要人工链接。',
  NOT_REPLACEABLE: '当前状态不能更换服务器（仅可用、暂停或换机中状态支持）。',
};

/**
 * useComputerActions pairs this table with the prefix "操作失败：". NOT_SUSPENDED is listed, so it
 * reads without the prefix; a code that is missing here gets it.
 */
export const ACTION_ERROR_TEXT: Texts = {
  NOT_SUSPENDABLE: '只有“可用”状态才能暂停。',
  NOT_SUSPENDED: '当前不是暂停状态。',
  ENTITLEMENT_EXPIRED: '有效期已过：到期暂停要等用户续费后才会恢复。',
  NOT_DELETABLE: '要先暂停，才能删除。',
  CONFIRMATION_REQUIRED: '输入的空间 ID 不对，没有删除。',
  RESIZE_NOT_QUEUED: '这台电脑不在待扩容状态。',
  RESIZE_NOT_STARTED: '要先点「开始扩容」。',
  VM_NOT_BACK_ONLINE: '电脑还没有重新上线：开始扩容后要收到新的心跳（重启后约 1–3 分钟）才能确认完成。',
};
