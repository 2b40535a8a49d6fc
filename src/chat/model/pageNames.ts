/**
 * The dialogs that several parts of the page open; they are about the open space, and there is never more than one.
 * What only one part asks stands in that part.
 */
export type ChatDialog = 'invite' | 'memory-plan' | 'top-up' | 'computer-plan' | 'ai-browser';

export type SidePanel = 'members' | 'memory' | 'task';
