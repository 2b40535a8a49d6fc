import type { TextPair } from '../core/session/texts';
import { MINIMUM_RUNTIME_VERSION, PLUGIN_INSTALL_COMMAND, type PluginReleasePointer } from './channelPlugin';

interface InstallStep {
  heading: TextPair;
  /** Each line is a thought of its own, and what stands between backticks is code. */
  text: TextPair;
  command?: string;
}

/** How the package is installed: checked first, if the platform has told what it has to be. */
const installation = (release: PluginReleasePointer | undefined): TextPair => {
  if (!release)
    return ['Run the install command below in the same terminal.', '在同一终端中运行下面的安装命令。'];
  const check = `\`echo "${release.sha256}  kovalo.zip" | sha256sum -c -\``;
  return [
    `In the same terminal, run ${check} and install only if it prints OK. Then run the install command below.`,
    `在同一终端中先运行 ${check}，只有显示 OK 才继续安装，然后运行下面的安装命令。`,
  ];
};

/** From the server without the plug-in to the one that no longer needs it. */
export function installSteps(release: PluginReleasePointer | undefined): InstallStep[] {
  const [install, installZh] = installation(release);
  return [
    {
      heading: ['1. Prerequisites', '1. 安装前提'],
      text: [
        `This guide is for the reviewed installer for Linux with Bash. You need an installed OpenClaw, Node.js 18 or newer, Python 3 and a program that unpacks archives.
The plug-in declares OpenClaw ${MINIMUM_RUNTIME_VERSION} or newer. That is no promise that every newer version works; the plug-in it was built from was validated on 2026.9.1.
Operation on a real gateway and a native installation on Windows are not verified yet. Don’t let OpenClaw’s core be upgraded automatically for this plug-in.`,
        `本教程适用于经过审核的 Linux + Bash 安装器。需要已安装的 OpenClaw、Node.js 18 或更高版本、Python 3 和解压工具。
插件清单声明支持 OpenClaw ${MINIMUM_RUNTIME_VERSION} 或更高版本，但不保证所有更新的版本都可用；其来源插件在 2026.9.1 上验证过。
真实 Gateway 上的运行和 Windows 原生安装尚未验证。不要为了本插件自动升级 OpenClaw 核心。`,
      ],
    },
    {
      heading: ['2. Download the plugin', '2. 下载插件'],
      text: [
        `Run these commands in a terminal of the server on which OpenClaw is installed. They create a new installation folder inside \`kovalo_install\`, download the latest formal release and unpack it there. They delete nothing.
If the plug-in is installed already, first settle the current work and make the backup described in section 5.`,
        `在安装了 OpenClaw 的服务器终端中运行以下命令。它们会在 \`kovalo_install\` 中新建安装目录，下载并解压最新正式版，不会删除任何内容。
如果已经安装过插件，请先处理完当前工作，并按第 5 节做好备份。`,
      ],
      command: PLUGIN_INSTALL_COMMAND,
    },
    {
      heading: ['3. Generate a token and install', '3. 生成 Token 与安装'],
      text: [
        `(1) For a first binding, generate or activate the channel key in this space’s settings and copy the token, which is shown only once. An upgrade uses the existing token while it is valid, and does not bind again.
(2) ${install}
(3) Enter only the team ID, the Token Gen and the token. A fresh install turns on local memory and backups; an upgrade keeps the existing settings and cursor.
Paste the token only at the installer’s prompt, never into a command or a screenshot. Accept the gateway’s restart prompt only when current work may be interrupted. Then verify a reply as in section 4.`,
        `（1）首次绑定：在本空间的设置中生成或激活频道密钥，并复制仅显示一次的 Token。升级时使用仍然有效的原 Token，无需重新绑定。
（2）${installZh}
（3）只填写群 ID、Token Gen 和 Token。全新安装会开启本地记忆和备份；升级会保留原有设置和游标。
只在安装器提示时粘贴 Token，不要写进命令或截图。只有当前工作可以中断时，才同意重启 Gateway。然后按第 4 节确认能收到回复。`,
      ],
      command: 'bash scripts/install.sh',
    },
    {
      heading: ['4. Verify and troubleshoot', '4. 验证与排错'],
      text: [
        `Check the installed version and that the plug-in is enabled, that the running gateway uses the same team ID and generation, and that its log shows \`live polling loop start\`.
Send a message without sensitive content in this channel and check that a reply arrives. A successful download or the channel’s “Active” label is no proof of a working connection.
If authentication fails, check the platform address, team ID, token and generation. Never delete the cursor to replay history. Logs may contain the beginning of a token: don’t publish them.`,
        `检查已安装的版本、插件是否启用、运行中的 Gateway 是否使用相同的群 ID 和 Generation，以及日志中是否出现 \`live polling loop start\`。
在本群发送一条不含敏感内容的消息，确认能收到回复。下载成功或频道显示“Active”都不能证明连接正常。
认证失败时，检查平台地址、群 ID、Token 和 Generation。不要通过删除游标来重放历史。日志可能含有 Token 前缀，不要公开。`,
      ],
    },
    {
      heading: ['5. Upgrade and rollback', '5. 升级与回滚'],
      text: [
        `Versioned packages are for installations that can be repeated. The stable “latest” pointer only names the newest formal release; it is no safe one-click upgrade.
Before an upgrade, stop taking new work, settle current work and pending files, back up, and read the compatibility notes. Don’t simply run the installer again: it replaces the plug-in folder and rewrites the configuration file.
Keep the token, generation, cursor, journals and pending manifests, and verify afterwards.
If it fails, disable the plug-in and restore the plug-in and configuration backups that belong together, but keep the current delivery state. Never force the cursor back, and never bring back a revoked token.`,
        `带版本号的安装包用于可重复的安装；稳定的“latest”指针只指向最新正式版，并不是安全的一键升级。
升级前停止接收新工作，处理完当前工作和待处理文件，做好备份并阅读兼容性说明。不要直接再次运行安装器：它会替换插件目录并改写配置文件。
保留 Token、Generation、游标、日志记录和待处理清单，完成后再次验证。
如果失败，停用插件，恢复相互匹配的插件和配置备份，但保留当前的投递状态。不要强行重置游标，也不要恢复已撤销的 Token。`,
      ],
    },
    {
      heading: ['6. Disable and uninstall', '6. 停用与卸载'],
      text: [
        `To pause the plug-in, run \`openclaw plugins disable kovalo\` and reload the gateway the way your deployment usually does.
Before you uninstall, back up and read \`scripts/uninstall.sh\` of the installed package. \`bash scripts/uninstall.sh\`, run from the package folder, removes only the plug-in’s configuration and the AGENTS block that its installer added, and moves the plug-in folder to a backup.
The configuration file with the token, the memory and the runtime state stay, and the gateway is not restarted.
Never delete OpenClaw’s core, the workspace, other plug-ins, platform channels or messages. Removing the cursor or local data is a separate decision.`,
        `暂停插件：运行 \`openclaw plugins disable kovalo\`，并按你的部署方式重新加载 Gateway。
卸载前先备份，并阅读已安装的包中的 \`scripts/uninstall.sh\`。在包目录中运行 \`bash scripts/uninstall.sh\`，只会移除插件配置和安装器添加的 AGENTS 区块，并把插件目录移到备份。
含有 Token 的配置文件、记忆和运行状态会保留，Gateway 不会重启。
不要删除 OpenClaw 核心、工作区、其他插件、平台频道或消息。是否删除游标或本地数据需要另外决定。`,
      ],
    },
    {
      heading: ['7. Security and privacy', '7. 安全与隐私'],
      text: [
        `The token is shown only once. Only its user may read and write the configuration (mode 0600). Neither full values nor their beginnings belong in version control, screenshots, chats or public logs.
After a leak, generate a new key in the channel settings and update both generation and token; the old value stops working.
Platform messages reach the bound plug-in through the platform. Memory, context and attachments are processed by the platform’s observer service, and the plug-in’s replies and files return through the platform. The model that you chose may receive selected context.
Bind only agents and runtime environments that you trust.`,
        `Token 仅显示一次。配置文件只允许其用户读写（权限 0600）。完整值和前缀都不应出现在版本库、截图、聊天或公开日志中。
泄露后，在频道设置中生成新密钥，并同时更新 Generation 和 Token；旧值会失效。
平台消息经平台送达已绑定的插件；记忆、上下文和附件由平台的 Observer 服务处理；插件的回复和文件也经平台返回。你选择的模型可能会收到部分上下文。
只绑定你信任的 Agent 和运行环境。`,
      ],
    },
    {
      heading: ['8. Credentials and restart', '8. 凭据保存与重启'],
      text: [
        `The installer stores the configuration in \`~/.openclaw/kovalo-channel.env\` and the binding credential in \`~/.openclaw/kovalo-binding-secret.json\`, for the current user and with mode 0600.
A gateway that doesn’t inherit the shell’s environment reads only the credential file, and only if it matches the configured team ID and generation.
Another user or server gets no copy of the credentials. After a new binding, enter the new token and generation.
Uninstalling keeps both files; deleting or moving them is a separate decision. Backups may hold old tokens and must stay private.`,
        `安装器把配置保存在 \`~/.openclaw/kovalo-channel.env\`，把绑定凭据保存在 \`~/.openclaw/kovalo-binding-secret.json\`，仅供当前用户使用，权限均为 0600。
没有继承 Shell 环境的 Gateway 只读取与所配置的群 ID 和 Generation 相符的独立凭据文件。
更换用户或服务器时不会复制凭据。重新绑定后，必须填写新的 Token 和 Generation。
卸载会保留这两个文件，是否删除或移动需要另外决定。备份中可能有旧 Token，必须妥善保密。`,
      ],
    },
  ];
}
