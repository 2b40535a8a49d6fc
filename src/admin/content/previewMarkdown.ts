import { safeLinkHref } from '../../core/links';

const references: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/**
 * The little Markdown that the site's documents are written in, as HTML. Everything that was typed shows as it is: only
 * the rules below make markup, each over the whole text and in this order.
 */
export function previewMarkdown(text: string) {
  if (!text) return '';
  const html = text
    .replace(/[&<>"]/g, (sign) => references[sign] ?? sign)
    .replace(/^### (.*)$/gm, '<h3>$1</h3>')
    .replace(/^## (.*)$/gm, '<h2>$1</h2>')
    .replace(/^# (.*)$/gm, '<h1>$1</h1>')
    .replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>')
    .replace(/\*(.+?)\*/g, '<em>$1</em>')
    .replace(/`(.+?)`/g, '<code>$1</code>')
    .replace(/\[([^\]\n]+)\]\(([^)\s]+)\)/g, (typed, label, target) => {
      const href = safeLinkHref(target);
      return href ? `<a href="${href}" target="_blank" rel="noopener noreferrer">${label}</a>` : typed;
    })
    .replace(/\n\n/g, '</div><div>')
    .replace(/\n/g, '<br>');
  return `<div>${html}</div>`;
}
