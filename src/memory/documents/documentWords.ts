/*
 * Turns the codes of the knowledge base into an English and a Chinese wording. There are two
 * tables, one for the stages of a document and one for problems, and knowledgeLabel merges them
 * for each lookup, so callers needn't know which kind of code they hold. If a key stood in both,
 * the wording in problems would win, because that table is spread last. A code in neither table is
 * shown as itself.
 */
import type { TextPair } from '../../core/session/texts';
import { type Labels, labelOf } from '../../core/ui/texts/labels';

/** Where a document can be on its way into the knowledge base. */
const stages: Labels = {
  pending: ['pending', '等待处理'],
  uploaded: ['Received', '已接收'],
  quarantined: ['Quarantining', '隔离中'],
  scanning: ['Scanning', '安全检查'],
  extracting: ['Extracting', '解析中'],
  extracted: ['File extracted safely; indexing is not enabled yet', '文件已安全提取，等待索引功能开放'],
  processing: ['processing', '处理中'],
  indexing: ['indexing', '索引中'],
  ready: ['Ready', '可用'],
  rejected_security: ['Security rejected', '安全校验未通过'],
  unsupported_format: ['Unsupported format', '格式不支持'],
  limit_exceeded: ['Limit exceeded', '超出限制'],
  processing_failed: ['Processing failed', '处理失败'],
};

/**
 * Some of these codes are set in the client: uploadDocument throws file_too_large and empty_file,
 * and the summary and text forms fall back to summary_generation_failed, kb_upload_failed and
 * network_error. Renaming such a key needs the same change there. The 25 MB in the first wording
 * must match MAX_BYTES of the upload. uploadFailure builds upload_failed_ plus the HTTP status, so
 * 502 finds its wording here, while 500 has none and reads 'upload_failed_500'.
 */
const problems: Labels = {
  file_too_large: ['File exceeds 25 MB', '文件超过 25MB'],
  empty_file: ['Empty file', '空文件'],
  extension_not_allowed: ['Extension not allowed', '扩展名不在允许范围(PDF/DOCX/TXT/MD/CSV)'],
  mime_not_allowed: ['MIME not allowed', 'MIME 类型不在允许范围'],
  magic_mismatch: ['Magic vs extension mismatch', '文件内容与扩展名不一致'],
  corrupt_file: ['Corrupt file', '文件损坏'],
  pdf_encrypted: ['Encrypted PDF not supported', 'PDF 已加密,当前不支持'],
  pdf_too_many_pages: ['PDF exceeds 500 pages', 'PDF 超过 500 页'],
  parser_timeout: ['Parser timeout', '解析超时'],
  kb_uploads_disabled: [
    'Knowledge-base large-document capacity is being expanded; new uploads are temporarily paused',
    '知识库大文档能力正在扩容，暂时停止新增文档，请稍后重试',
  ],
  kb_document_text_too_large: [
    'Parsed document exceeds the current 1,000,000-character limit; please split and re-upload',
    '文档解析后的文本超过当前 1,000,000 字符限制，请拆分后重新上传',
  ],
  kb_indexing_temporarily_unavailable: [
    'Knowledge-base indexing is temporarily unavailable; new uploads are paused',
    '知识库索引功能暂未开放，暂时停止新增文档',
  ],
  kb_group_extracted_chars_limit_exceeded: [
    'Group total extracted chars exceed 1,500,000; please delete or split documents',
    '当前群组知识库文本总量超过 1,500,000 字符限制，请删除或拆分文档后重试',
  ],
  tier_limit_exceeded: ['Tier document limit reached', '已达套餐文档上限'],
  observer_group_not_provisioned: ['Observer group not provisioned', 'Observer 群组未配置'],
  forbidden: ['Write permission required', '没有写入权限'],
  network_error: ['Network error', '网络错误'],
  quota_exhausted: [
    'Monthly quota exhausted; top up and click again',
    '本月额度已用完，请充值后再次点击生成摘要',
  ],
  quota_principal_required: ['Group quota state unavailable', '群组额度状态不可用'],
  quota_check_unavailable: ['Quota check unavailable; try again later', '额度检查暂时不可用，请稍后重试'],
  summary_generation_failed: [
    'Summary failed; document and search remain available',
    '摘要生成失败，文档和搜索不受影响',
  ],
  kb_upload_failed: [
    'The upload service rejected the request; please try again later',
    '上传服务拒绝了请求，请稍后重试',
  ],
  observer_request_failed: [
    'The knowledge-base service is temporarily unavailable; please try again later',
    '知识库服务暂时不可用，请稍后重试',
  ],
  upload_failed_502: [
    'Could not reach the knowledge-base service; please try again later',
    '知识库服务连接失败，请稍后重试',
  ],
};

/** What a code of the knowledge base means: a stage, or a problem. One that is unknown stands for itself. */
export const knowledgeLabel = (code: string): TextPair =>
  labelOf({ ...stages, ...problems }, code, 'itself')?.text ?? ['', ''];
