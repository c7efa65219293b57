// Whoever sets the device's clock changes what these give: a wait that counts by them may then last for hours. In
// .oxlintrc.json stand those who may read them: the door to the calendar, the script that remembers its page's reload, the
// first family's hosted games, whose pages have a steady `Date.now()` (v2/client/vosk-page/page-clock.ts), and logs.
const MESSAGE =
  'Count what lasts by performance.now(). Only what outlives the page or stands in a calendar needs pagePlatform.wallNow().';

const isDate = (node) => node.type === 'Identifier' && node.name === 'Date';

export default {
  meta: { name: 'clocks' },
  rules: {
    'steady-clock': {
      create: (context) => ({
        MemberExpression(node) {
          if (isDate(node.object) && node.property.name === 'now') context.report({ node, message: MESSAGE });
        },
        NewExpression(node) {
          if (isDate(node.callee) && node.arguments.length === 0) context.report({ node, message: MESSAGE });
        },
      }),
    },
  },
};
