import { readdirSync, readFileSync } from 'node:fs';
import ts from 'typescript';

/** Screens may call the methods in this file, because starting a new day isn't an action of the player. */
const DAY_CHANGE_FILE = 'hub/days.ts';
/** Names that refer to a part of the save. */
const SAVE_PARTS = /\b(netData|heroOf|passRecord|teamOf)\b/;
const MARK = 'sendNetData';
const WRITES_INTO_ARGUMENT = ['Object.assign', 'addOnce', 'removeFrom'];
const WRITES_INTO_RECEIVER = ['push', 'pop', 'shift', 'unshift', 'splice'];

/** Whether a method writes into the save, or marks it as changed. */
function writes(method) {
  const { FirstAssignment, LastAssignment, PlusPlusToken, MinusMinusToken } = ts.SyntaxKind;
  /** Local variables that refer to a part of the save. */
  const parts = new Set();
  const isPart = (node) => SAVE_PARTS.test(node.getText()) || parts.has(/^\w+/.exec(node.getText())?.[0]);
  const isMember = (node) => ts.isPropertyAccessExpression(node) || ts.isElementAccessExpression(node);
  const note = (name) =>
    ts.isIdentifier(name) ? parts.add(name.text) : name.elements.forEach((one) => one.name && note(one.name));
  const visit = (node) => {
    if (ts.isVariableDeclaration(node) && node.initializer && !ts.isFunctionLike(node.initializer)) {
      if (isPart(node.initializer)) note(node.name);
    }
    if (ts.isBinaryExpression(node)) {
      const { kind } = node.operatorToken;
      if (kind >= FirstAssignment && kind <= LastAssignment && isMember(node.left) && isPart(node.left)) return true;
    }
    if (ts.isPostfixUnaryExpression(node) || ts.isPrefixUnaryExpression(node)) {
      const { operator, operand } = node;
      if ([PlusPlusToken, MinusMinusToken].includes(operator) && isMember(operand) && isPart(operand)) return true;
    }
    if (ts.isDeleteExpression(node) && isPart(node.expression)) return true;
    if (ts.isCallExpression(node)) {
      const { expression, arguments: given } = node;
      if (expression.getText().endsWith(`.${MARK}`)) return true;
      if (WRITES_INTO_ARGUMENT.includes(expression.getText()) && isPart(given[0])) return true;
      if (ts.isPropertyAccessExpression(expression) && WRITES_INTO_RECEIVER.includes(expression.name.text))
        if (isPart(expression.expression)) return true;
    }
    return ts.forEachChild(node, visit);
  };
  return !!visit(method);
}

/** Returns the names of the hub's methods that change the save, directly or through other methods. */
export function methodsThatChangeSave(folder) {
  const methods = new Map();
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    const text = file.endsWith('.ts') ? readFileSync(`${folder}/${file}`, 'utf8') : '';
    if (!text.includes('hubMixin(')) continue;
    const visit = (node) => {
      if (ts.isCallExpression(node) && node.expression.getText() === 'hubMixin') {
        for (const method of node.arguments[0].properties ?? [])
          if (ts.isMethodDeclaration(method)) methods.set(method.name.getText(), { method, file });
      } else ts.forEachChild(node, visit);
    };
    visit(ts.createSourceFile(file, text, ts.ScriptTarget.Latest, true));
  }
  const found = new Set([MARK, ...methods.keys()].filter((name) => name === MARK || writes(methods.get(name).method)));
  // The loop also visits methods that are added to `found` while it runs. This way, indirect callers are found, too.
  for (const change of found) {
    const call = new RegExp(`\\bthis\\.${change}\\(`);
    for (const [name, { method }] of methods) if (call.test(method.getText())) found.add(name);
  }
  return [...found].filter((name) => !methods.get(name).file.endsWith(DAY_CHANGE_FILE));
}
