// Safari before 16.4 refuses a whole script for one look-behind in an expression, wherever it stands.
const LOOK_BEHIND = /\(\?<[=!]/;

function check(context, node) {
  const text = node.regex?.pattern ?? node.value;
  if (typeof text !== 'string' || !LOOK_BEHIND.test(text)) return;
  context.report({ node, message: 'The oldest browsers that README.md names know no look-behind.' });
}

export default {
  meta: { name: 'browsers' },
  rules: { 'no-look-behind': { create: (context) => ({ Literal: (node) => check(context, node) }) } },
};
